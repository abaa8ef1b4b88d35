/*
 * Runs the selection at each check and leaves the matches in Actives, where the skill's effects
 * can find them. Check then compares their number, or the running total, with MatchesRequired.
 * Reset and Restart hand the list back through the base and set the total to zero.
 */
using Zentor.Core;
using CountCase = Zentor.Design.NumberCondition.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Passes when enough entities match, in one check or added up over several.</summary>
public sealed class SkillSelectConditionTrigger : SkillSelectableTrigger
{
    public SelectConditionExpression Expr = null!;
    public CountCase Case;
    public int MatchesRequired;

    /// <summary>Passes when there are fewer matches than required.</summary>
    public bool IsContrary;

    public int AccmulatedCount;

    public override int Kind => Expr.TriggerKinds;

    public override bool Check(ZSkillBase skill)
    {
        Actives ??= PoolFactory.RentList<ZEntity>(16);
        Actives.Clear(); // not a new one for each check: every shot asks in every frame
        Expr.Match(skill, Actives);

        int count = Actives.Count;
        // An entity that stays matched is counted again in each check: with 5 required, 2 matches
        // per check add up to 2, 4, 6 and pass at the third.
        if (Case == CountCase.Accumulation)
            count = AccmulatedCount += count;
        else if (Case != CountCase.Number)
            return false;
        return count >= MatchesRequired != IsContrary;
    }

    public override void Reset(ZSkillBase skill)
    {
        base.Reset(skill);
        AccmulatedCount = 0;
    }

    public override void Restart()
    {
        base.Restart();
        AccmulatedCount = 0;
    }

    public static SkillSelectConditionTrigger FromDesign(Design.SelectConditionID scid)
    {
        // A row without a count condition never passes, not even a contrary one.
        CountCase countCase = scid.NC?.CatCase ?? CountCase.None;
        return new SkillSelectConditionTrigger
        {
            Expr = SelectConditionExpression.FromDesign(scid),
            Case = countCase,
            IsContrary = scid.Contrary,
            MatchesRequired = countCase switch
            {
                CountCase.Number => (int)scid.NC!.Number,
                CountCase.Accumulation => (int)scid.NC!.Accumulation,
                _ => 0,
            },
        };
    }
}
