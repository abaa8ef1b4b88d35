namespace Zentor.Battle;

/// <summary>Ends the buffs of some rows, whatever their type.</summary>
public sealed class ZEffectBuffRemove : ZEffect
{
    public required ZEffectBuffCancel.BuffData[] Data;

    public override void Assign(ZSkill skill, in ZTargets tar) => ZEffectBuffCancel.Cancel(skill, tar, Data, true);

    public static ZEffectBuffRemove FromDesign(Design.IntArray ids) => new() { Data = ZEffectBuffCancel.Rows(ids) };
}
