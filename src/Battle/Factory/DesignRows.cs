using Google.Protobuf.Collections;

namespace Zentor.Battle;

/// <summary>Finds rows of the design document. A missing row throws an exception that names it.</summary>
internal static class DesignRows
{
    public static Design.AllDataSheet Document =>
        ZentorDocument.Instance ?? throw new InvalidOperationException("The design document isn't loaded.");

    /// <param name="what">The kind of reference for the error message, such as "Unit reference".</param>
    public static T Row<T>(this MapField<long, T> sheet, long id, string what) =>
        sheet.TryGetValue(id, out T? row) ? row : throw new ArgumentException($"missing {what} #{id}");

    public static bool Holds(this Design.ComparisonOperator comparison, Fixed64 left, Fixed64 right) => comparison switch
    {
        Design.ComparisonOperator.L => left < right,
        Design.ComparisonOperator.Le => left <= right,
        Design.ComparisonOperator.Eq => left == right,
        Design.ComparisonOperator.Ge => left >= right,
        Design.ComparisonOperator.G => left > right,
        _ => false,
    };
}
