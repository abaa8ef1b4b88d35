/*
 * Both GetValue overloads let Read pick a number by two nested cases of the row, then IsShare
 * decides whether that number is returned as it is or multiplied by the caller's reference.
 * Numbers by level go through Grow and the ZLevel, while set numbers are only converted. A row
 * outside the four supported cases ends in an ArgumentException.
 */
using DataCase = Zentor.Design.BuffData.CatOneofCase;
using LevelCase = Zentor.Design.ByLevel.CatOneofCase;
using SetCase = Zentor.Design.BySet.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Reads a buff's value from its row: fixed or grown by level, plain or as a share of some reference.</summary>
public static class ZBuffUtil
{
    public static Fixed64 GetValue(Design.BuffData data, ZLevel lv, Fixed64 refValue, bool positiveGrowingOnly)
    {
        Fixed64 number = Read(data, lv, positiveGrowingOnly);
        return IsShare(data) ? refValue * number : number;
    }

    public static Fixed GetValue(Design.BuffData data, ZLevel lv, Fixed refValue, bool positiveGrowingOnly)
    {
        // Read yields a Fixed64, so the number is brought into the range of Fixed before the
        // narrowing cast.
        var number = (Fixed)Fixed64.Clamp(Read(data, lv, positiveGrowingOnly), Fixed.MinValue, Fixed.MaxValue);
        return IsShare(data) ? refValue * number : number;
    }

    /// <summary>The share alone, when the value is one of a reference.</summary>
    public static bool TryGetGrowingRatio(Design.BuffData data, ZLevel lv, bool positiveGrowingOnly, out Fixed64 value)
    {
        // Read runs for shares alone, so a row with an unsupported case gives false and zero here
        // instead of an exception.
        bool isShare = IsShare(data);
        value = isShare ? Read(data, lv, positiveGrowingOnly) : Fixed64.Zero;
        return isShare;
    }

    /// <summary>
    /// LVP and BP are the shares: an LVP that grows to 0.2 with a reference of 500 gives 100, while
    /// an LVValue of 0.2 stays 0.2.
    /// </summary>
    private static bool IsShare(Design.BuffData data) =>
        data.CatCase == DataCase.ByLevel
            ? data.ByLevel.CatCase == LevelCase.LVP
            : data.CatCase == DataCase.BySet && data.BySet.CatCase == SetCase.BP;

    /// <summary>
    /// GetValue calls this before IsShare, so a null row is reported as an unsupported case None
    /// and is not dereferenced.
    /// </summary>
    private static Fixed64 Read(Design.BuffData data, ZLevel lv, bool positiveGrowingOnly) => data?.CatCase switch
    {
        DataCase.ByLevel => data.ByLevel.CatCase switch
        {
            LevelCase.LVValue => Grow(data.ByLevel.LVValue, lv, positiveGrowingOnly),
            LevelCase.LVP => Grow(data.ByLevel.LVP, lv, positiveGrowingOnly),
            _ => throw Unsupported("ByLevel.Cat", data.ByLevel.CatCase),
        },
        DataCase.BySet => data.BySet.CatCase switch
        {
            SetCase.ByValue => (Fixed64)data.BySet.ByValue,
            SetCase.BP => (Fixed64)data.BySet.BP,
            _ => throw Unsupported("BySet.Cat", data.BySet.CatCase),
        },
        _ => throw Unsupported("BuffData.Cat", data?.CatCase ?? DataCase.None),
    };

    private static Fixed64 Grow(Design.LVValue value, ZLevel lv, bool positiveGrowingOnly) => positiveGrowingOnly
        ? lv.GetPositiveGrowingResult((Fixed)value.MinN, (Fixed)value.Growing)
        : lv.GetUnlimitGrowingResult((Fixed)value.MinN, (Fixed)value.Growing);

    private static ArgumentException Unsupported(string field, Enum value) => new($"unsupported {field} {value}");
}
