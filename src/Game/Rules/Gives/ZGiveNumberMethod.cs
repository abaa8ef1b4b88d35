using Zentor.Design;

namespace Zentor.Game.Rules;

/// <summary>An amount: a number, or a range.</summary>
/// <param name="_minMax">The range, also for a list of numbers with weights.</param>
public readonly record struct ZGiveNumberMethod(
    NumberMethod.CatOneofCase _case, long _value, MinMax _minMax, NumWeightArray? _numWeightArray)
{
    internal bool IsRange => _case is NumberMethod.CatOneofCase.MM or NumberMethod.CatOneofCase.NW;

    internal static ZGiveNumberMethod Range(long min, long max, NumWeightArray? weights = null) =>
        new(NumberMethod.CatOneofCase.MM, 0, new MinMax { Min = min, Max = max }, weights);

    internal static ZGiveNumberMethod Of(long value, NumWeightArray? weights = null) =>
        new(NumberMethod.CatOneofCase.Value, value, new MinMax(), weights);
}
