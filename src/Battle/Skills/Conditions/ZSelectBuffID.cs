/*
 * Tests one buff for SelectBuffIDCondition, which accepts an entity as soon as one of its tests
 * does. FromDesign decides whether presence is enough or the accumulated value must be compared,
 * and Matches follows that through IsSkipCompare.
 */
namespace Zentor.Battle;

/// <summary>One test of a buff: that an entity has it, or how much of it has accumulated.</summary>
public struct ZSelectBuffID
{
    public int BuffID;
    public ZBuffAccumLimit BuffCompareLimit;
    public Design.ComparisonOperator BuffCompare;

    /// <summary>Having the buff is enough.</summary>
    public bool IsSkipCompare;

    public readonly bool Matches(ZEntity e)
    {
        if (e.Buffs == null)
            return false;
        foreach (ZBuff buff in e.Buffs)
        {
            // The first buff with this ID decides; a later one with the same ID isn't looked at,
            // even if the comparison fails.
            if (buff.ID == BuffID)
                return IsSkipCompare || BuffCompare.Holds(buff.AccValue, BuffCompareLimit.LimitedValue);
        }

        return false;
    }

    public static ZSelectBuffID FromDesign(Design.BuffCompareNumber design)
    {
        var test = new ZSelectBuffID { BuffID = (int)design.ID };
        // Without a comparison in the design, presence is enough: Matches returns before it reads
        // the limit and operator set here.
        if (design.Comp == null)
        {
            test.BuffCompareLimit = new ZBuffAccumLimit { Case = Design.BuffLimitType.CatOneofCase.Num, LimitedValue = Fixed64.One };
            test.BuffCompare = Design.ComparisonOperator.L;
            test.IsSkipCompare = true;
            return test;
        }

        test.BuffCompare = design.Comp.Comp;
        test.BuffCompareLimit = new ZBuffAccumLimit
        {
            LimitedValue = design.Comp.Num,
            Case = design.Type switch
            {
                Design.LimitType.Value => Design.BuffLimitType.CatOneofCase.VLimit,
                Design.LimitType.Percentage => Design.BuffLimitType.CatOneofCase.PLimit,
                _ => Design.BuffLimitType.CatOneofCase.Num,
            },
        };
        // Types ordered after Num also need only the buff's presence; their operator and limit are
        // stored but not compared by Matches.
        test.IsSkipCompare = design.Type > Design.LimitType.Num;
        return test;
    }
}
