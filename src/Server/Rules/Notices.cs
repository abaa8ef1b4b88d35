using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>Bits of <see cref="Account.ServerNotify"/>.</summary>
[Flags]
public enum News : long
{
    Missions = 1,
    Mail = 2,
    Medals = 4,
    Events = 8,
}

/// <summary>
/// Tells the client's badges where to look. They only look when the word changes: each kind of news is taken back as soon as
/// the player has seen to it.
/// </summary>
public static class Notices
{
    public static void Raise(Player player, News news) => Set(player, player.Account.ServerNotify | (long)news);

    public static void Clear(Player player, News news) => Set(player, player.Account.ServerNotify & ~(long)news);

    private static void Set(Player player, long word)
    {
        if (player.Account.ServerNotify != word)
            player.Account.ServerNotify = word;
    }
}
