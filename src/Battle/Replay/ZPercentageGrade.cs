using Google.Protobuf.Collections;

namespace Zentor.Battle;

/// <summary>Grades with the share that each needs, in the order in which they are tried.</summary>
public readonly struct ZPercentageGrade(ZPercentageGrade.data[] array)
{
    /// <summary>No entries: no value gets a grade.</summary>
    public static readonly ZPercentageGrade Default = new([]);

    private readonly data[]? _array = array;

    public data[] Array => _array ?? [];

#pragma warning disable CS8981 // named like its column
    public readonly record struct data(Fixed64 Percentage, Design.StageGrade Grade);
#pragma warning restore CS8981

    public static ZPercentageGrade FromDesign(RepeatedField<Design.PercentageGrade>? dPG) =>
        dPG is { Count: > 0 } ? new([.. dPG.Select(row => new data(row.Percentag, row.Grade))]) : Default;

    /// <summary>The first grade whose share is at least <paramref name="value"/>.</summary>
    internal void UpTo(Fixed64 value, ref int grade)
    {
        foreach (data entry in Array)
        {
            if (value > entry.Percentage)
                continue;
            grade = (int)entry.Grade;
            return;
        }
    }

    /// <summary>The first grade whose share <paramref name="value"/> reaches. Without one the grade stays as it is.</summary>
    internal void From(Fixed64 value, ref int grade)
    {
        foreach (data entry in Array)
        {
            if (value < entry.Percentage)
                continue;
            grade = (int)entry.Grade;
            return;
        }
    }
}
