namespace Zentor.Design;

/// <summary>What players call a series of aircraft. The data itself, its pictures and its badges go by the plain name.</summary>
public static class SeriesNames
{
    private const int SeriesText = 4;

    /// <summary>The text that the first aircraft of the series brings along, or 0.</summary>
    public static long TextOfSeries(this AllDataSheet document, string series) =>
        document.Airplanes.Where(row => row.Value.Series == series).Select(row => row.Key * 10 + SeriesText).Where(document.StringTable.ContainsKey).DefaultIfEmpty().Min();
}
