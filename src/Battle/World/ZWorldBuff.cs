namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZWorld.Buffs"/>.</summary>
public static class ZWorldBuff
{
    public const int AvoidPause = 1;
}
