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

    public bool IsFreeFor(Player player, string name) => !OfOthers(player).Contains(name);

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
        HashSet<string> taken = OfOthers(player); // read once: thousands may be called alike, and everybody waits
        for (int number = 2; taken.Contains(free); number++)
        {
            string end = number.ToString(CultureInfo.InvariantCulture);
            free = Shorten(stem, Longest - end.Length) + end;
        }

        return free;
    }

    // SQLite knows the case of English letters alone.
    private HashSet<string> OfOthers(Player player) =>
        file.Query("SELECT Name FROM Accounts WHERE Name IS NOT NULL AND Id <> $0", row => row.GetString(0), player.Id)
            .ToHashSet(StringComparer.OrdinalIgnoreCase);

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
