namespace Zentor.Battle;

/// <summary>A place on the wing of an entity.</summary>
public sealed class ZWingform(ZEntity target)
{
    public FVector2 RelativePosition;
    public int DispersionSkill;
    public FVector2 Velocity;
    public ZEntity Target = target;
}
