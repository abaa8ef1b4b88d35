using Zentor.Game.App;

namespace Zentor.Game.Client;

/// <summary>
/// What a login server gave this installation in place of a name and a password. Never logged. Servers that the player visits by an
/// address of their own have a code of their own: none sees another's, and nobody loses an account by a visit.
/// </summary>
public static class DeviceCode
{
    /// <summary>Ends the key of a note that says: whoever plays next is somebody new.</summary>
    private const string Dropped = ".Dropped";

    /// <summary>Ends the key of <see cref="Stray"/>.</summary>
    private const string Nowhere = "@";

    /// <summary>For the servers of the moment. Empty when they have given none.</summary>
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
    /// One that this machine's servers refuse: earlier versions had a single code for all servers. Where it belongs only the player
    /// knows, and no server is shown it before they say so. Empty for none.
    /// </summary>
    public static string Stray
    {
        get => SaveManager.GetString(ZDefine.KEY_NETWORK_RCODE + Nowhere);
        set => SaveManager.SetString(ZDefine.KEY_NETWORK_RCODE + Nowhere, value);
    }

    /// <summary>Of this machine's servers, whichever are visited.</summary>
    public static string AtHome
    {
        get => SaveManager.GetString(ZDefine.KEY_NETWORK_RCODE);
        set => SaveManager.SetString(ZDefine.KEY_NETWORK_RCODE, value);
    }

    /// <summary>Whether it is missing because somebody wanted so, and not because it was lost.</summary>
    public static bool IsDropped => SaveManager.HasKey(Key + Dropped);

    private static string Key => Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.Visited is { Length: > 0 } address ? KeyOf(address) : ZDefine.KEY_NETWORK_RCODE;

    /// <summary>The player leaves the account. Whoever plays here next gets a new one.</summary>
    public static void Drop()
    {
        SaveManager.DeleteKey(Key);
        SaveManager.SetString(Key + Dropped, "yes");
    }

    /// <summary>Whether a preference belongs to any server's code.</summary>
    internal static bool Owns(string key) => key.StartsWith(ZDefine.KEY_NETWORK_RCODE, StringComparison.Ordinal);

    private static string KeyOf(string address) =>
        $"{ZDefine.KEY_NETWORK_RCODE}@{(Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) ? uri.Authority.ToLowerInvariant() : address)}";
}
