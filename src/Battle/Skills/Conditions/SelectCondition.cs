using System.Runtime.InteropServices;
using Google.Protobuf.Collections;
using Case = Zentor.Design.SelectConditionType.SCTOneofCase;

namespace Zentor.Battle;

/// <summary>Keeps or removes entities of a list of candidates.</summary>
public abstract class SelectCondition : SharedObject<SelectCondition>
{
    /// <summary>The <see cref="TriggerKind"/> at which a selection with this condition should be checked.</summary>
    public abstract int Kind { get; }

    /// <summary>
    /// Keeps the entities that match or, with <paramref name="exclude"/>, those that don't, in their order.
    /// </summary>
    public virtual void Select(ZSkillBase skill, List<ZEntity> list, bool exclude)
    {
        Span<ZEntity> entities = CollectionsMarshal.AsSpan(list);
        int kept = 0;
        foreach (ZEntity entity in entities)
        {
            if ((NeverOwner && entity == skill.Owner) || Matches(skill, entity) == exclude)
                continue;
            entities[kept++] = entity;
        }

        if (kept < entities.Length)
            list.RemoveRange(kept, entities.Length - kept);
    }

    /// <summary>Whether the condition tests each entity alone, so that the rest of the list doesn't matter.</summary>
    public virtual bool IsFilter => true;

    /// <summary>Some conditions always remove the skill's owner, also as exclusions.</summary>
    protected virtual bool NeverOwner => false;

    /// <summary>Asked by <see cref="Select"/> for each entity; conditions that sort or trim replace that instead.</summary>
    protected virtual bool Matches(ZSkillBase skill, ZEntity e) => true;

    public static SelectCondition? FromDesign(Design.SelectConditionType? dSCT) => dSCT?.SCTCase switch
    {
        null => null,
        Case.SecS => SectorSelectCondition.FromDesign(dSCT.SecS),
        Case.Camp => new SelectCampCondition { Camp = dSCT.Camp },
        Case.BID => SelectBuffIDCondition.FromDesign(dSCT.BID),
        Case.UID => SelectUnitIDCondition.FromDesign(dSCT.UID),
        Case.Col => SelectCollideCondition.Default,
        Case.STSelf => SelectSelfCondition.Default,
        Case.STMain => ByTarget(dSCT.STMain, "STMain", SelectMainCondition.Default, SelectMainGroupCondition.Default),
        Case.STTeam => ByTeamTag(dSCT.STTeam, "STTeam", ZTags.LEAD | ZTags.WINGMAN | ZTags.SUPPORT),
        Case.STCombat => ByTeamTag(dSCT.STCombat, "STCombat", ZTags.LEAD | ZTags.WINGMAN),
        Case.STSupport => ByTeamTag(dSCT.STSupport, "STSupport", ZTags.SUPPORT),
        Case.BuffTarget => SelectBuffTargetCondition.FromDesign(dSCT.BuffTarget),
        Case.Death => new SelectPhaseAnyCondition { Phase = ZEntityPhases.Dead },
        Case.HPC => SelectHPCmpCondition.FromDesign(dSCT.HPC),
        Case.KilN => SelectDetermineCondition.Create(DamageModifiers.Kill, GetTag(dSCT.KilN), false),
        Case.AtkN => SelectDamageCondition.Create(GetTag(dSCT.AtkN)),
        Case.NOA => SelectDetermineCondition.Create(DamageModifiers.None, GetTag(dSCT.NOA), false),
        Case.CritN => SelectDetermineCondition.Create(DamageModifiers.Critical, GetTag(dSCT.CritN), false),
        Case.NCritN => SelectDetermineCondition.Create(DamageModifiers.Critical, GetTag(dSCT.NCritN), true),
        Case.RandomTarget => SelectRandomTargetCondition.FromDesign(dSCT.RandomTarget),
        Case.ByDis => SelectByDistanceCondition.FromDesign(dSCT.ByDis),
        Case.WeaC => SelectTagAllCondition.FromDesign(dSCT.WeaC),
        Case.AC => SelectAxisCmpCondition.FromDesign(dSCT.AC),
        Case.SAC => SelectSelfAxisCmpCondition.FromDesign(dSCT.SAC),
        Case.ProC => SelectTagAllCondition.FromDesign(dSCT.ProC),
        _ => throw NotImplemented(dSCT),
    };

    /// <summary>Builds an exclusion. Only buff tests take all entries; other kinds use the first.</summary>
    public static SelectCondition? FromDesign(RepeatedField<Design.SelectConditionType>? dSCT)
    {
        if (dSCT == null || dSCT.Count == 0)
            return null;
        switch (dSCT[0].SCTCase)
        {
            case Case.BID:
                var tests = new ZSelectBuffID[dSCT.Count];
                for (int i = 0; i < tests.Length; i++)
                    tests[i] = ZSelectBuffID.FromDesign(dSCT[i].BID ?? throw NotImplemented(dSCT[i]));
                return SelectBuffIDCondition.FromDesign(tests);
            case Case.STCombat or Case.STSupport or Case.ByDis or Case.ProC:
                throw NotImplemented(dSCT[0]);
            default:
                return FromDesign(dSCT[0]);
        }
    }

    /// <summary>The tag of a weapon's projectiles; 0, which every entity has, for any weapon.</summary>
    public static int GetTag(Design.ProjectileKind kind) => kind switch
    {
        Design.ProjectileKind.Gun => ZTags.BULLET,
        Design.ProjectileKind.Missile => ZTags.MISSILE,
        Design.ProjectileKind.Rocket => ZTags.ROCKET,
        _ => ZTags.NONE,
    };

    private static SelectCondition ByTeamTag(Design.SelectCondTarget target, string name, int tag) =>
        ByTarget(target, name, new SelectTagAnyCondition { Tag = tag }, new SelectGroupTagAnyCondition { Tag = tag });

    private static SelectCondition ByTarget(Design.SelectCondTarget target, string name, SelectCondition owner, SelectCondition group) =>
        target switch
        {
            Design.SelectCondTarget.Owner => owner,
            Design.SelectCondTarget.Group => group,
            _ => throw new NotImplementedException($"SelectionConditionType.{name} case of {target} is not implemented"),
        };

    private static NotImplementedException NotImplemented(Design.SelectConditionType dSCT) =>
        new($"SelectionConditionType.SCT case of {dSCT.SCTCase} is not implemented");
}
