namespace Zentor.Battle;

/// <summary>Where wingmen fly beside the leader.</summary>
public struct ZFormation
{
    public ZFormationSlot[] Slots;
}

public struct ZFormationSlot
{
    public FVector3 RelativePosition;
    public int DispersionSkill;
}
