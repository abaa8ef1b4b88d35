namespace Zentor.Design;

/// <summary>The names of aircraft series that players see. Design data, pictures and badges use the key.</summary>
public static class SeriesNames
{
    private const int SeriesText = 4;

    /// <summary>The text that the first aircraft of the series brings along, or 0.</summary>
    public static long TextOfSeries(this AllDataSheet document, string series) =>
        document.Airplanes.Where(row => row.Value.Series == series).Select(row => row.Key * 10 + SeriesText)
            .Where(document.StringTable.ContainsKey).DefaultIfEmpty().Min();
}
