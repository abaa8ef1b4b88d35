namespace Zentor.Battle;

/// <param name="LV">The unit's level, and that of its skills.</param>
/// <param name="HPIncLV">Further levels for hit points alone.</param>
public record struct ZUnitLevel(ZLevel LV, ZLevel HPIncLV)
{
    public readonly ZLevel HPLV => LV + HPIncLV;

    public static ZUnitLevel operator +(ZUnitLevel a, ZUnitLevel b) => new(a.LV + b.LV, a.HPIncLV + b.HPIncLV);

    public static ZUnitLevel FromDesign(Design.UnitLVType? type) =>
        type == null ? default : new(new ZLevel((int)type.LV), new ZLevel((int)type.HPLV));
}
