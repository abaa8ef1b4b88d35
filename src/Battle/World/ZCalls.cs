namespace Zentor.Battle;

/// <summary>The player's calls besides steering.</summary>
[Flags]
public enum ZCalls
{
    None = 0,

    /// <summary>The leader's special equipment.</summary>
    Skill = 1,

    Supports = 2,

    /// <summary>The next living pilot takes over.</summary>
    NextPilot = 4,
}
