namespace Zentor.Battle;

/// <summary>What the player asks for besides steering.</summary>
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
