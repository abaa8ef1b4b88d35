using System.Globalization;
using Zentor.Design;

namespace Zentor.Server.Content;

/// <summary>The pages of the harbour's newspaper are texts of the design data; a page's name is the text's number.</summary>
public static class News
{
    private const long FirstPage = 810021070;

    /// <summary>The address of the first page; the client replaces {0} by its language.</summary>
    public static string AddressAt(string server) => $"{server}/news/{{0}}/{FirstPage}";

    /// <param name="path">"/news/en_us/810021070".</param>
    /// <returns>Null when there is no such page.</returns>
    internal static string? Read(AllDataSheet design, string path)
    {
        if (path.Split('/') is not ["", "news", var language, var name]
            || !long.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out long page))
        {
            return null;
        }

        return design.StringTable.GetValueOrDefault(page) is not { } text ? null : text.In(language) ?? text.EnUs;
    }
}
