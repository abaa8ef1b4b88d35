using Google.Protobuf.Collections;
using Zentor.Battle.Debugging;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>A rule made of design rows: when its triggers pass, groups of effects apply to their targets.</summary>
public sealed class ZSkill : ZSkillBase, IReusable
{
    private static readonly VarientValue<Fixed> _probRange = VarientValue<Fixed>.MinMax(0, 10000);

    public int ID;
    public EffectGroup[] EffectGroups = [];
    public ZLevel Level;

    /// <summary>Bits of <see cref="ZSkillAttributes"/>.</summary>
    public Int32Flags Attributes;

    private bool _firing;
    private SkillPlan? _plan;

    /// <summary>A skill without triggers and effects; <see cref="ParseDesign"/> reads them from its row.</summary>
    public static ZSkill Create(int id, ZLevel level, ZEntity owner)
    {
        ZSkill skill = Reused<ZSkill>.Rent();
        skill.ID = id;
        skill.Level = level;
        skill.Owner = owner;
        return skill;
    }

    /// <summary>Reads the skill's row. <paramref name="timingObj"/> is the clock of the weapon that the skill belongs to.</summary>
    public static void ParseDesign(ZSkill skill, ZSkillShotTiming? timingObj)
    {
        skill._plan = SkillPlan.Of(skill, ofWeapon: timingObj != null);
        skill._plan.Apply(skill, timingObj);
    }

    /// <summary>False, and a line in the log, when the skill's rows make no sense.</summary>
    public static bool TryParseDesign(ZSkill skill)
    {
        try
        {
            ParseDesign(skill, null);
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error, $"'{skill.Owner.Asset}' goes without skill #{skill.ID}");
            return false;
        }
    }

    /// <summary>The skill that drops a unit's items when it dies.</summary>
    public static ZSkill CreateDrop(RepeatedField<Design.IDCount> dropProbList, ZBattleItemConfig cfg)
    {
        ZSkill skill = Reused<ZSkill>.Rent();
        skill.Triggers = [new SkillOwnerDeathTrigger()];
        skill.EffectGroups = [new EffectGroup { Target = EffectTarget.SelfTarget, Effects = [ZEffectDrop.FromDesign(dropProbList, cfg)] }];
        return skill;
    }

    /// <summary>A copy for another owner, with the same trigger objects. Only for skills whose triggers have no state.</summary>
    internal ZSkill Twin()
    {
        ZSkill skill = Reused<ZSkill>.Rent();
        skill.Triggers = Triggers;
        skill.EffectGroups = EffectGroups;
        return skill;
    }

    /// <summary>One whole attempt. True when the skill or its fallback fired.</summary>
    public bool CheckAndTrigger() => !_firing && !IsGated && DoEffectV2(TryCheckTrigger());

    /// <summary>The first half of an attempt: only reads, apart from the triggers' own state.</summary>
    public bool DoCheckV2() => !IsGated && TryCheckTrigger();

    /// <summary>
    /// The second half of an attempt: fires the skill, or its fallback. Unlike <see cref="CheckAndTrigger"/>, it fires the
    /// fallback also when the owner is inactive.
    /// </summary>
    public bool DoEffectV2(bool checkResult)
    {
        // Design rows can refer back to themselves: a fallback with the same fallback, supports that call supports.
        if (_firing)
            return false;
        _firing = true;
        try
        {
            if (checkResult)
            {
                if (ZWorldDebug.Mode != ZWorldDebug.CaptureMode.None)
                    ZWorldDebug.FrameData.TriggerSkill.Add(this);
                AssignEffects();
                ResetTrigger();
                return true;
            }

            if (DefaultID <= 0)
                return false;
            World.TriggerEntitySkill(Owner, DefaultID);
            return true;
        }
        catch (Exception error)
        {
            GiveUp(error);
            return false;
        }
        finally
        {
            _firing = false;
        }
    }

    private bool IsGated =>
        !Attributes.Any(ZSkillAttributes.AlwaysCheck)
        && (Owner.Tags.Any(ZTags.AIRCRAFT)
            ? Owner.Phases.Any(ZEntityPhases.Inactive)
            : Owner.Tags.Any(ZTags.EQUIP_ALL) && Owner.Group!.Aircraft.Phases.Any(ZEntityPhases.Inactive));

    private bool TryCheckTrigger()
    {
        try
        {
            return CheckTrigger();
        }
        catch (Exception error)
        {
            GiveUp(error);
            return false;
        }
    }

    /// <summary>Removes a skill with faulty design rows, so that the battle goes on.</summary>
    private void GiveUp(Exception error)
    {
        Log.Error(error, $"Skill #{ID} of '{Owner.Asset}' failed and is taken away");
        Owner.World?.RemoveSkill(Owner, this);
    }

    void IReusable.Renew()
    {
        _Identifier = default;
        if (Triggers != null)
            _plan?.TakeBack(Triggers);
        _plan = null;
        _firing = false;
        Triggers = null;
        EffectGroups = [];
        Owner = null!;
        ID = 0;
        DefaultID = 0;
        Level = default;
        TriggerKinds = 0;
        Attributes = 0;
    }

    private void AssignEffects()
    {
        foreach (ref readonly EffectGroup group in EffectGroups.AsSpan())
        {
            if (group.Prob > Fixed.Zero && ValueSelector.Select(_probRange) > group.Prob)
                continue;

            ZTargets targets = group.Target.GetTargets(this);
            try
            {
                foreach (ZEffect effect in group.Effects)
                    effect.Assign(this, targets);
            }
            finally
            {
                targets.Dispose();
            }
        }
    }
}
