/*
 * Holds a level and turns it into numbers by straight growth, where level 1 gives the start value
 * and each further level adds one step. With start 10 and step -3, level 3 gives 4 in the
 * unlimited form, while the positive form drops the loss and stays at 10.
 */
namespace Zentor.Battle;

/// <summary>A level, counted from 1, and how numbers grow with it.</summary>
public record struct ZLevel(int Current)
{
    public static readonly ZLevel One = new(1);

    public static ZLevel operator +(ZLevel a, ZLevel b) => new(a.Current + b.Current);

    /// <summary>Never less than <paramref name="initValue"/>.</summary>
    public readonly Fixed GetPositiveGrowingResult(Fixed initValue, Fixed growingPerLevel) =>
        initValue + Fixed.Max(Fixed.Zero, (Fixed)(Current - 1) * growingPerLevel);

    /// <inheritdoc cref="GetPositiveGrowingResult(Fixed, Fixed)"/>
    public readonly Fixed64 GetPositiveGrowingResult(Fixed64 initValue, Fixed64 growingPerLevel) =>
        initValue + Fixed64.Max(Fixed64.Zero, (Fixed64)(long)(Current - 1) * growingPerLevel);

    public readonly Fixed GetUnlimitGrowingResult(Fixed initValue, Fixed growingPerLevel) =>
        initValue + (Fixed)(Current - 1) * growingPerLevel;

    public readonly Fixed64 GetUnlimitGrowingResult(Fixed64 initValue, Fixed64 growingPerLevel) =>
        initValue + (Fixed64)(long)(Current - 1) * growingPerLevel;

    /// <summary>
    /// Multiplies the whole level, not the steps above 1, and rounds down before the offset: level
    /// 5 at 0.5 with offset 1 gives 2 + 1 = 3. The result is at least 1.
    /// </summary>
    public readonly ZLevel GetLevelGrowingResult(int offset, Fixed growingPerLevel) =>
        new(Fixed.Max(Fixed.One, Fixed.Floor((Fixed)Current * growingPerLevel) + (Fixed)offset));
}
