using System.Globalization;
using Zentor.Design;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Players' names. No two are the same, also when only the case of letters differs.</summary>
public sealed class Names(StateFile file, AllDataSheet design)
{
    /// <summary>In characters as people count them.</summary>
    private const int Longest = 16;

    /// <summary>
    /// In UTF-16 units. A letter has two accents at most, but can bear thousands, and some of them take room. Such a name would run across
    /// the screens of others, and in the end the account no longer fits into a frame.
    /// </summary>
    private const int Largest = 3 * Longest;

    public bool IsValid(string name) =>
        name.Length is > 0 and <= Largest && name == name.Trim()
        && new StringInfo(name).LengthInTextElements <= Longest && !name.Any(char.IsControl);

    public bool IsFreeFor(Player player, string name) => !OfOthers(player, name).Contains(name);

    public void Change(Player player, string name)
    {
        file.Execute("UPDATE Accounts SET Name = $0 WHERE Id = $1", name, player.Id);
        player.Account.PlayerName = name;
    }

    /// <param name="language">"zh_cn" or another language with names of its own; otherwise the name is English.</param>
    public void GiveFirst(Player player, string? language) => Change(player, Free(player, RandomName(language)));

    /// <summary>Returns the name if it is free, else the name with the lowest free number.</summary>
    public string Free(Player player, string name)
    {
        string stem = Shorten(string.Concat(name.Where(letter => !char.IsControl(letter))), Longest);
        if (stem.Length is 0 or > Largest)
            stem = RandomName();
        string free = stem;
        HashSet<string> taken = OfOthers(player, stem); // read once: thousands may be called alike, and everybody waits
        for (int number = 2; taken.Contains(free); number++)
        {
            string end = number.ToString(CultureInfo.InvariantCulture);
            free = Shorten(stem, Longest - end.Length) + end;
        }

        return free;
    }

    /// <summary>Other players' names with the same beginning, which stays when a number takes the place of the end.</summary>
    private HashSet<string> OfOthers(Player player, string name)
    {
        // SQLite knows the case of English letters alone. Chinese ones have none.
        string start = string.Concat(name.Take(Longest / 2).TakeWhile(letter =>
            char.IsAsciiLetterOrDigit(letter) || char.GetUnicodeCategory(letter) == UnicodeCategory.OtherLetter));
        return file.Query("SELECT Name FROM Accounts WHERE Name >= $1 AND Name < $1 || x'FF' AND Id <> $0", // beyond all letters
            row => row.GetString(0), player.Id, start).ToHashSet(StringComparer.OrdinalIgnoreCase);
    }

    private static string Shorten(string name, int longest)
    {
        var info = new StringInfo(name.Trim());
        return info.LengthInTextElements > longest ? info.SubstringByTextElements(0, longest).Trim() : info.String;
    }

    private string RandomName(string? language = null)
    {
        int id = Random.Shared.Next(ZDefine.TABLE_PLAYER_RANDOM_NAME_START_INDEX, ZDefine.TABLE_PLAYER_RANDOM_NAME_END_INDEX + 1);
        return design.StringTable.GetValueOrDefault(id) is not { } name ? "Pilot" : name.In(language ?? "") ?? name.EnUs;
    }
}
