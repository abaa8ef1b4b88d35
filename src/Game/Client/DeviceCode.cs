using Zentor.Game.App;

namespace Zentor.Game.Client;

/// <summary>
/// The code with which this installation logs in, instead of a name and a password. A login server creates it. It is never logged. Each
/// login server has a code of its own: no server sees another's, and a visit to another server doesn't cost the player's account.
/// </summary>
public static class DeviceCode
{
    /// <summary>
    /// End of the preference key that tells that the player has left the account, so that the next login creates a new one.
    /// </summary>
    private const string Dropped = ".Dropped";

    /// <summary>End of the preference key of <see cref="Unknown"/>.</summary>
    private const string Refused = ".Refused";

    /// <summary>
    /// Begin of the preference keys for visited servers. Their address follows, or none when only the player knows whose the codes are.
    /// </summary>
    private const string Visited = ZDefine.KEY_NETWORK_RCODE + "@";

    /// <summary>Code for the current servers; empty when they haven't created one.</summary>
    public static string Value
    {
        get => SaveManager.GetString(Key);
        set
        {
            SaveManager.SetString(Key, value);
            SaveManager.DeleteKey(Key + Dropped);
        }
    }

    /// <summary>
    /// Codes that the current servers didn't know any more, or whose host has left this address; the latest last. Kept, since those
    /// servers may only have been started with another players' file, and a host may come back.
    /// </summary>
    public static string[] Unknown => CodesIn(Key + Refused);

    /// <summary>
    /// Codes for other addresses, by address: the visited server's host may have had one of them. A code that is good at an address stands
    /// only there, one that was put aside at each where it was good. No server gets them before the player has said so.
    /// </summary>
    public static IEnumerable<IGrouping<string, string>> Elsewhere
    {
        get
        {
            if (Key == ZDefine.KEY_NETWORK_RCODE)
                return [];
            string[] keys = [.. SaveManager.Store.Keys
                .Where(key => key.StartsWith(Visited, StringComparison.Ordinal) && !key.EndsWith(Dropped, StringComparison.Ordinal))
                .OrderBy(IsAside).ThenBy(key => key, StringComparer.Ordinal)];
            string[] good = [.. keys.Where(key => !IsAside(key)).SelectMany(CodesIn)];
            return keys
                .SelectMany(key => CodesIn(key).Reverse().Except(Unknown).Except(IsAside(key) ? good : [])
                    .Select(code => (Address: key[Visited.Length..].Replace(Refused, ""), Code: code)))
                .GroupBy(known => known.Address, known => known.Code);
        }
    }

    /// <summary>Code for the local servers, also while another server is visited.</summary>
    public static string AtHome => SaveManager.GetString(ZDefine.KEY_NETWORK_RCODE);

    /// <summary>True when the code is missing because the player has left the account, not because it was lost.</summary>
    public static bool IsDropped => SaveManager.HasKey(Key + Dropped);

    private static string Key => Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.Visited is { Length: > 0 } address
        ? KeyOf(address)
        : ZDefine.KEY_NETWORK_RCODE;

    /// <summary>Deletes the code because the player leaves the account. The next login creates a new account.</summary>
    public static void Drop()
    {
        string left = Value;
        foreach (string key in SaveManager.Store.Keys.Where(key => Owns(key) && CodesIn(key).Contains(left)))
            SaveManager.SetString(key, string.Join(' ', CodesIn(key).Where(code => code != left)));
        SaveManager.DeleteKey(Key);
        SaveManager.SetString(Key + Dropped, "yes");
    }

    /// <summary>Puts the code aside because the servers don't know it.</summary>
    public static void PutAside() => PutAside(Key, Key);

    /// <summary>
    /// Puts the local servers' code aside because they don't know it. It may be another server's: earlier versions had a single code for
    /// all, and a host can take the saved game along.
    /// </summary>
    public static void PutAsideAtHome() => PutAside(ZDefine.KEY_NETWORK_RCODE, Visited);

    /// <summary>Uses a code that was put aside, or is for another address: its host has left that, and may come back.</summary>
    public static void TakeUp(string code)
    {
        foreach (string key in SaveManager.Store.Keys.Where(key => key.StartsWith(Visited, StringComparison.Ordinal)
            && !IsAside(key) && SaveManager.GetString(key) == code))
        {
            PutAside(key, key);
        }

        Value = code;
    }

    /// <summary>True when the preference holds a code or belongs to one.</summary>
    internal static bool Owns(string key) => key.StartsWith(ZDefine.KEY_NETWORK_RCODE, StringComparison.Ordinal);

    private static bool IsAside(string key) => key.EndsWith(Refused, StringComparison.Ordinal);

    private static string[] CodesIn(string key) => SaveManager.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static void PutAside(string key, string to)
    {
        string code = SaveManager.GetString(key);
        SaveManager.SetString(to + Refused, string.Join(' ', [.. CodesIn(to + Refused).Where(other => other != code), code]));
        SaveManager.DeleteKey(key);
    }

    private static string KeyOf(string address) =>
        Visited + (Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) ? uri.Authority.ToLowerInvariant() : address);
}
