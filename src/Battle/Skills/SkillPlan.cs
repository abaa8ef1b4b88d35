/*
 * Caches parsed skill rows and equips skills from them. Of finds or builds the plan for a skill;
 * Apply then hands the skill the shared effect groups and attributes, and a trigger array from the
 * idle stack or a new one. TakeBack restarts the triggers and puts them back on the stack. The
 * effect groups belong to all skills of the plan, so a change for one skill would reach the
 * others.
 */
namespace Zentor.Battle;

/// <summary>
/// A skill's design rows, parsed once for all skills with these rows, since every shot brings its own. Only triggers have state:
/// each skill gets its own, and they are pooled when its owner has left.
/// </summary>
internal sealed class SkillPlan
{
    /// <summary>
    /// The level is in the key because effects are built for it, and the weapon flag because it
    /// shifts the trigger slots.
    /// </summary>
    private static readonly Dictionary<(int ID, ZLevel Level, bool OfWeapon), SkillPlan> _plans = [];

    private readonly Design.Skill _row;
    private readonly bool _ofWeapon;
    private readonly EffectGroup[] _groups;
    private readonly Int32Flags _attributes;
    private readonly Stack<SkillTrigger[]> _idle = new();

    private SkillPlan(Design.Skill row, ZSkill first, bool ofWeapon)
    {
        _row = row;
        _ofWeapon = ofWeapon;
        // Must come before the effect groups: a target that inherits from a trigger looks up its
        // slot in the first skill's array. Only the slot is kept, and it fits the other skills
        // because NewTriggers lays out each array of this plan alike.
        first.Triggers = NewTriggers();
        _groups = new EffectGroup[row.EffectGroup.Count];
        Design.AllDataSheet document = DesignRows.Document;
        for (int i = 0; i < _groups.Length; i++)
        {
            Design.EffectGroup group = row.EffectGroup[i];
            Design.EffectTarget target = document.EffectTargets.Row(group.ETID, "EffectTarget reference");
            var effects = new ZEffect[group.EID.Count];
            _groups[i] = new EffectGroup
            {
                Prob = group.Prob * 10000,
                Target = EffectTarget.HasDependenciesDesign(target)
                    ? EffectTarget.FromDesignWithDependencies(first, row, target)
                    : EffectTarget.FromDesign(target),
                Effects = effects,
            };
            for (int k = 0; k < effects.Length; k++)
                effects[k] = ZEffect.FromDesign(document.Effects.Row(group.EID[k], "Effect reference"), first.Level);
        }

        if (row.KNC)
            _attributes = _attributes.Set(ZSkillAttributes.KNC);
        if (row.Hint == Design.SkillHint.AlwaysCheck)
            _attributes = _attributes.Set(ZSkillAttributes.AlwaysCheck);
        // The first skill's array goes into the pool too, so an Apply that follows pops it instead
        // of building a second one.
        _idle.Push(first.Triggers);
    }

    /// <summary>Another document has come.</summary>
    public static void ForgetAll() => _plans.Clear();

    public static SkillPlan Of(ZSkill skill, bool ofWeapon)
    {
        Design.Skill row = DesignRows.Document.Skills.Row(skill.ID, "skill reference");
        // A cached plan counts only while its row is the one in the current document; otherwise a
        // new plan takes its place under the same key.
        if (!_plans.TryGetValue((skill.ID, skill.Level, ofWeapon), out SkillPlan? plan) || plan._row != row)
            _plans[(skill.ID, skill.Level, ofWeapon)] = plan = new SkillPlan(row, skill, ofWeapon);
        return plan;
    }

    public void Apply(ZSkill skill, ZSkillShotTiming? timing)
    {
        skill.DefaultID = (int)_row.DefaultID;
        skill.Triggers = _idle.TryPop(out SkillTrigger[]? used) ? used : NewTriggers();
        // A timing needs a plan made with ofWeapon, since only there slot 0 holds a
        // SkillShotTimingTrigger; with another trigger in that slot the cast throws.
        if (timing != null)
            ((SkillShotTimingTrigger)skill.Triggers[0]).Timing = timing;
        skill.EffectGroups = _groups;
        skill.Attributes = skill.Attributes.Set(_attributes);
    }

    /// <summary>
    /// Takes only arrays that this plan's Apply handed out, as the slots must fit its row. The
    /// skill must not use them afterwards, because the next Apply may give them to another.
    /// </summary>
    public void TakeBack(SkillTrigger[] triggers)
    {
        // Restarted before they are pooled, since Apply hands them on without a reset.
        foreach (SkillTrigger trigger in triggers)
            trigger.Restart();
        _idle.Push(triggers);
    }

    private SkillTrigger[] NewTriggers()
    {
        // A weapon's clock moves the row's triggers up by one: with two trigger IDs the array has
        // three slots, and slot 2 takes the ID at index 1.
        int first = _ofWeapon ? 1 : 0;
        var triggers = new SkillTrigger[_row.SkillTriggerID.Count + first];
        if (_ofWeapon)
            triggers[0] = new SkillShotTimingTrigger();
        for (int i = first; i < triggers.Length; i++)
            triggers[i] = SkillTrigger.FromDesign(
                DesignRows.Document.SkillTriggers.Row(_row.SkillTriggerID[i - first], "trigger reference"));
        return triggers;
    }
}
