/*
 * Supplies the player's helmets to NewThingsHighlight, which keeps the records of seen ones and
 * handles the window. A change of the account's helmets calls MarkNew, so that a new helmet gets
 * its badge at once.
 */
using System.Globalization;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>New helmets, on the profile and in the list of helmets.</summary>
public sealed class ZHighlight_PlayerInfo_Helmet_New()
    : NewThingsHighlight("HelmetNew", ZDefine.WINDOW_HELMET_CHANGING,
        NODE_KEY_PLAYERINFO_HELMET_ID_NEW, "PlayerInfo", "PlayerInfo.OverView", "PlayerInfo.Helmet.New")
{
    public const string NODE_KEY_PLAYERINFO_HELMET_ID_NEW = "PlayerInfo.Helmet.{0}.New";

    protected override Task OnRegister()
    {
        ListenToAccount(nameof(Account.HelmetsJData), MarkNew);
        return base.OnRegister();
    }

    /// <summary>
    /// Empty without an account. Each entry must be a whole number as text, or the parsing throws.
    /// </summary>
    protected override List<long> Owned() =>
        ZClient.Account is { } account
            ? [.. account.GetParsedHelmet().Select(helmet => long.Parse(helmet!.ToString(), CultureInfo.InvariantCulture))] : [];
}
