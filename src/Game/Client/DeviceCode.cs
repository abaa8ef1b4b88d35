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

    /// <summary>End of the preference key of <see cref="Stray"/>.</summary>
    private const string Nowhere = "@";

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
    /// Codes that the current servers didn't know any more, the latest last.
    /// Kept, since those servers may only have been started with another players' file.
    /// </summary>
    public static string[] Unknown
    {
        get => SaveManager.GetString(Key + Refused).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        private set => SaveManager.SetString(Key + Refused, string.Join(' ', value));
    }

    /// <summary>
    /// A code that the local servers refuse. Earlier versions had a single code for all servers, and only the player knows which one it
    /// belongs to. No server gets it before the player has said so. Empty for none.
    /// </summary>
    public static string Stray
    {
        get => SaveManager.GetString(ZDefine.KEY_NETWORK_RCODE + Nowhere);
        set => SaveManager.SetString(ZDefine.KEY_NETWORK_RCODE + Nowhere, value);
    }

    /// <summary>
    /// Codes for other addresses than the current servers', and before them <see cref="Stray"/>, without an address. The host of the
    /// current servers may have had another one.
    /// </summary>
    public static IEnumerable<(string Address, string Code)> Elsewhere => SaveManager.Store.Keys
        .Where(static key => key.StartsWith(ZDefine.KEY_NETWORK_RCODE + Nowhere, StringComparison.Ordinal) && key != Key
            && !key.EndsWith(Dropped, StringComparison.Ordinal) && !key.EndsWith(Refused, StringComparison.Ordinal))
        .Order(StringComparer.Ordinal)
        .Select(static key => (Address: key[(ZDefine.KEY_NETWORK_RCODE + Nowhere).Length..], Code: SaveManager.GetString(key)))
        .Where(static known => known.Code.Length > 0);

    /// <summary>Code for the local servers, also while another server is visited.</summary>
    public static string AtHome
    {
        get => SaveManager.GetString(ZDefine.KEY_NETWORK_RCODE);
        set => SaveManager.SetString(ZDefine.KEY_NETWORK_RCODE, value);
    }

    /// <summary>True when the code is missing because the player has left the account, not because it was lost.</summary>
    public static bool IsDropped => SaveManager.HasKey(Key + Dropped);

    private static string Key => Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.Visited is { Length: > 0 } address
        ? KeyOf(address)
        : ZDefine.KEY_NETWORK_RCODE;

    /// <summary>Deletes the code because the player leaves the account. The next login creates a new account.</summary>
    public static void Drop()
    {
        SaveManager.DeleteKey(Key);
        SaveManager.SetString(Key + Dropped, "yes");
    }

    /// <summary>Puts the code aside because the servers don't know it.</summary>
    public static void PutAside() => (Unknown, Value) = ([.. Unknown, Value], "");

    /// <summary>Uses a code again that was put aside.</summary>
    public static void TakeUp(string code) => (Unknown, Value) = ([.. Unknown.Where(other => other != code)], code);

    /// <summary>True when the preference holds a code or belongs to one.</summary>
    internal static bool Owns(string key) => key.StartsWith(ZDefine.KEY_NETWORK_RCODE, StringComparison.Ordinal);

    private static string KeyOf(string address) =>
        ZDefine.KEY_NETWORK_RCODE + "@"
        + (Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) ? uri.Authority.ToLowerInvariant() : address);
}
