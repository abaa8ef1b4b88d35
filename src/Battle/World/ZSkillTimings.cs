namespace Zentor.Battle;

/// <summary>The moments of a frame at which the world checks skills.</summary>
public static class ZSkillTimings
{
    public const int Frame = 1;
    public const int Determine = 2;
    public const int Dead = 4;
    public const int Dispose = 8;
}
