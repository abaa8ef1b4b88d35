using System.Globalization;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>Helmets that the player has got and not looked at: on the profile until the wardrobe is opened, on each until it is closed.</summary>
public sealed class ZHighlight_PlayerInfo_Helmet_New : ZHighlight
{
    public const string NODE_KEY_PLAYERINFO_HELMET_ID_NEW = "PlayerInfo.Helmet.{0}.New";

    private const string Node = "PlayerInfo.Helmet.New";

    private readonly SeenRecord _onProfile = new("HelmetNew"), _onHelmet = new("HelmetNew_Item");

    protected override Task OnRegister()
    {
        List<long> owned = Owned();
        _onProfile.Begin(owned);
        _onHelmet.Begin(owned);
        Group("PlayerInfo", "PlayerInfo.OverView");
        Count(Node, "PlayerInfo.OverView", () => _onProfile.FindNew(Owned()).Count > 0);
        CountEach(NODE_KEY_PLAYERINFO_HELMET_ID_NEW, _onHelmet, owned);
        ListenToAccount(nameof(Account.HelmetsJData), () =>
        {
            CountEach(NODE_KEY_PLAYERINFO_HELMET_ID_NEW, _onHelmet, Owned());
            Notify(Node);
        });
        ListenToWindow("UIHelmetChangingWindow",
            opened: () =>
            {
                _onProfile.See(Owned());
                Notify(Node);
            },
            closed: () => _onHelmet.See(Owned(), NODE_KEY_PLAYERINFO_HELMET_ID_NEW));
        return Task.CompletedTask;
    }

    private static List<long> Owned() =>
        ZClient.Account is { } account ? [.. account.GetParsedHelmet().Select(helmet => long.Parse(helmet!.ToString(), CultureInfo.InvariantCulture))] : [];
}
