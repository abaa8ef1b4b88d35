using Google.Protobuf.Collections;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>A rule made of design rows: when its triggers pass, groups of effects apply to their targets.</summary>
public sealed class ZSkill : ZSkillBase
{
    private static readonly VarientValue<Fixed> _probRange = VarientValue<Fixed>.MinMax(0, 10000);

    public int ID;
    public EffectGroup[] EffectGroups = [];
    public ZLevel Level;

    /// <summary>Bits of <see cref="ZSkillAttributes"/>.</summary>
    public Int32Flags Attributes;

    private bool _firing;

    /// <summary>Reads the skill's row. <paramref name="timingObj"/> is the clock of the weapon that the skill belongs to.</summary>
    public static void ParseDesign(ZSkill skill, ZSkillShotTiming? timingObj)
    {
        Design.AllDataSheet document = DesignRows.Document;
        Design.Skill row = document.Skills.Row(skill.ID, "skill reference");
        skill.DefaultID = (int)row.DefaultID;

        int first = timingObj == null ? 0 : 1;
        var triggers = new SkillTrigger[row.SkillTriggerID.Count + first];
        if (timingObj != null)
            triggers[0] = SkillShotTimingTrigger.FromDesign(timingObj);
        for (int i = 0; i < row.SkillTriggerID.Count; i++)
            triggers[first + i] = SkillTrigger.FromDesign(document.SkillTriggers.Row(row.SkillTriggerID[i], "trigger reference"));
        skill.Triggers = triggers;

        var groups = new EffectGroup[row.EffectGroup.Count];
        for (int i = 0; i < groups.Length; i++)
        {
            Design.EffectGroup group = row.EffectGroup[i];
            Design.EffectTarget target = document.EffectTargets.Row(group.ETID, "EffectTarget reference");
            var effects = new ZEffect[group.EID.Count];
            groups[i] = new EffectGroup
            {
                Prob = group.Prob * 10000,
                Target = EffectTarget.HasDependenciesDesign(target)
                    ? EffectTarget.FromDesignWithDependencies(skill, row, target)
                    : EffectTarget.FromDesign(target),
                Effects = effects,
            };
            for (int k = 0; k < effects.Length; k++)
                effects[k] = ZEffect.FromDesign(document.Effects.Row(group.EID[k], "Effect reference"), skill.Level);
        }
        skill.EffectGroups = groups;

        if (row.KNC)
            skill.Attributes = skill.Attributes.Set(ZSkillAttributes.KNC);
        if (row.Hint == Design.SkillHint.AlwaysCheck)
            skill.Attributes = skill.Attributes.Set(ZSkillAttributes.AlwaysCheck);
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
    public static ZSkill CreateDrop(RepeatedField<Design.IDCount> dropProbList, ZBattleItemConfig cfg) => new()
    {
        Triggers = [new SkillOwnerDeathTrigger()],
        EffectGroups =
        [
            new EffectGroup { Target = EffectTarget.SelfTarget, Effects = [ZEffectDrop.FromDesign(dropProbList, cfg)] },
        ],
    };

    /// <summary>One whole attempt. True when the skill or its fallback fired.</summary>
    public bool CheckAndTrigger() => !_firing && !IsGated && DoEffectV2(TryCheckTrigger());

    /// <summary>The first half of an attempt: only reads, apart from the triggers' own state.</summary>
    public bool DoCheckV2() => !IsGated && TryCheckTrigger();

    /// <summary>
    /// The second half. Unlike in <see cref="CheckAndTrigger"/>, a skill whose owner is inactive still fires its fallback.
    /// </summary>
    public bool DoEffectV2(bool checkResult)
    {
        // Rows can lead back to themselves: a fallback that falls back, supports that call supports.
        if (_firing)
            return false;
        _firing = true;
        try
        {
            if (checkResult)
            {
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

    /// <summary>Design data that makes no sense costs its owner this skill, not the player the battle.</summary>
    private void GiveUp(Exception error)
    {
        Log.Error(error, $"Skill #{ID} of '{Owner.Asset}' failed and is taken away");
        Owner.World?.RemoveSkill(Owner, this);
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
