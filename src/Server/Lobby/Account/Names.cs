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

    private Dictionary<string, long>? _owners;
    private int _most;

    /// <summary>
    /// Who has each name, or had it since they were read. SQLite can't look a name up, as it knows the case of English letters alone, and
    /// everybody would wait while it reads those of a hundred thousand accounts, which a program makes within minutes.
    /// </summary>
    private Dictionary<string, long> Owners
    {
        get
        {
            if (_owners != null && _owners.Count <= _most)
                return _owners;
            _owners = new Dictionary<string, long>(StringComparer.OrdinalIgnoreCase);
            foreach ((string name, long account) in file.Query(
                "SELECT Name, Id FROM Accounts WHERE Name IS NOT NULL", row => (row.GetString(0), row.GetInt64(1))))
            {
                _owners[name] = account;
            }

            _most = 2 * _owners.Count + 1000; // names that were given up
            return _owners;
        }
    }

    public bool IsValid(string name) =>
        name.Length is > 0 and <= Largest && name == name.Trim()
        && new StringInfo(name).LengthInTextElements <= Longest && !name.Any(char.IsControl);

    public bool IsFreeFor(Player player, string name) =>
        !IsKnown(player, name) || !name.Equals(
            file.Value("SELECT Name FROM Accounts WHERE Id = $0", Owners[name]) as string, StringComparison.OrdinalIgnoreCase);

    public void Change(Player player, string name)
    {
        Owners[name] = player.Id; // before the file, which may refuse the change: then the old name is still known
        file.Execute("UPDATE Accounts SET Name = $0 WHERE Id = $1", name, player.Id);
        player.Account.PlayerName = name;
    }

    /// <param name="language">"zh_cn" or another language with names of its own; otherwise the name is English.</param>
    public void GiveFirst(Player player, string? language) => Change(player, Free(player, RandomName(language)));

    /// <summary>Returns the name if it is free, else the name with the lowest number that nobody has had.</summary>
    public string Free(Player player, string name)
    {
        string stem = Shorten(string.Concat(name.Where(letter => !char.IsControl(letter))), Longest);
        if (stem.Length is 0 or > Largest)
            stem = RandomName();
        if (IsFreeFor(player, stem))
            return stem;
        for (int digits = 1, number = 2; ; digits++)
        {
            string start = Shorten(stem, Longest - digits); // once for thousands of numbers
            for (; number < Math.Pow(10, digits); number++)
                if ($"{start}{number}" is var free && !IsKnown(player, free))
                    return free;
        }
    }

    /// <summary>Whether somebody else has the name, or had it.</summary>
    private bool IsKnown(Player player, string name) => Owners.TryGetValue(name, out long owner) && owner != player.Id;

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
