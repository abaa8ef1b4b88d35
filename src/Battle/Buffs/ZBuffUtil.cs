using DataCase = Zentor.Design.BuffData.CatOneofCase;
using LevelCase = Zentor.Design.ByLevel.CatOneofCase;
using SetCase = Zentor.Design.BySet.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Reads a buff's value from its row: fixed or grown by level, plain or as a share of some reference.</summary>
public static class ZBuffUtil
{
    public static Fixed64 GetValue(Design.BuffData data, ZLevel lv, Fixed64 refValue, bool positiveGrowingOnly)
    {
        switch (data?.CatCase)
        {
            case DataCase.ByLevel:
                Fixed64 grown = Grow(data.ByLevel, lv, positiveGrowingOnly);
                return data.ByLevel.CatCase == LevelCase.LVP ? refValue * grown : grown;
            case DataCase.BySet:
                return data.BySet.CatCase switch
                {
                    SetCase.ByValue => data.BySet.ByValue,
                    SetCase.BP => refValue * data.BySet.BP,
                    _ => throw Unsupported("BySet.Cat", data.BySet.CatCase),
                };
            default:
                throw Unsupported("BuffData.Cat", data?.CatCase ?? DataCase.None);
        }
    }

    public static Fixed GetValue(Design.BuffData data, ZLevel lv, Fixed refValue, bool positiveGrowingOnly)
    {
        switch (data?.CatCase)
        {
            case DataCase.ByLevel:
                Fixed grown = Grow(data.ByLevel, lv, positiveGrowingOnly);
                return data.ByLevel.CatCase == LevelCase.LVP ? refValue * grown : grown;
            case DataCase.BySet:
                return data.BySet.CatCase switch
                {
                    SetCase.ByValue => data.BySet.ByValue,
                    SetCase.BP => refValue * data.BySet.BP,
                    _ => throw Unsupported("BySet.Cat", data.BySet.CatCase),
                };
            default:
                throw Unsupported("BuffData.Cat", data?.CatCase ?? DataCase.None);
        }
    }

    /// <summary>The share alone, when the value is one of a reference.</summary>
    public static bool TryGetGrowingRatio(Design.BuffData data, ZLevel lv, bool positiveGrowingOnly, out Fixed64 value)
    {
        value = Fixed64.Zero;
        if (data.CatCase == DataCase.ByLevel && data.ByLevel.CatCase == LevelCase.LVP)
            value = Grow(data.ByLevel, lv, positiveGrowingOnly);
        else if (data.CatCase == DataCase.BySet && data.BySet.CatCase == SetCase.BP)
            value = data.BySet.BP;
        else
            return false;
        return true;
    }

    private static Fixed Grow(Design.ByLevel byLevel, ZLevel lv, bool positiveGrowingOnly)
    {
        Design.LVValue value = byLevel.CatCase switch
        {
            LevelCase.LVValue => byLevel.LVValue,
            LevelCase.LVP => byLevel.LVP,
            _ => throw Unsupported("ByLevel.Cat", byLevel.CatCase),
        };
        return positiveGrowingOnly
            ? lv.GetPositiveGrowingResult((Fixed)value.MinN, (Fixed)value.Growing)
            : lv.GetUnlimitGrowingResult((Fixed)value.MinN, (Fixed)value.Growing);
    }

    private static ArgumentException Unsupported(string field, Enum value) => new($"unsupported {field} {value}");
}
