namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZStage.Kinds"/>.</summary>
public static class ZStageKinds
{
    public const int PVP = 1;
}
