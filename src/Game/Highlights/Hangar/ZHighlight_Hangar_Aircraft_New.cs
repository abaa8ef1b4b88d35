using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>Aircraft that the player has got and not yet met: on the hangar's tab until it is entered, on their cards until it is left.</summary>
public sealed class ZHighlight_Hangar_Aircraft_New : ZHighlight
{
    public const string NODE_KEY_HANGAR_AIRCRAFT_NEW_ID = "Hangar.Aircraft.New.{0}";

    private const string List = "Hangar.Aircraft.New";

    private readonly SeenRecord _inList = new("AircraftNew"), _onCard = new("AircraftNew_Item");

    protected override Task OnRegister()
    {
        List<long> owned = Owned();
        _inList.Begin(owned);
        _onCard.Begin(owned);
        Group("Hangar");
        Count(List, "Hangar", () => _inList.FindNew(Owned()).Count);
        MarkCards();

        ListenToAccount(nameof(Account.AirplaneBackpack), () =>
        {
            MarkCards();
            Notify(List);
        });
        ListenToWindow("UIHangarMainMenuWindow",
            opened: () =>
            {
                _inList.See(Owned());
                Notify(List);
            },
            closed: () => _onCard.See(Owned(), NODE_KEY_HANGAR_AIRCRAFT_NEW_ID));
        return Task.CompletedTask;
    }

    private static List<long> Owned() => [.. (ZClient.Account?.AirplaneBackpack ?? []).Select(id => id.ID)];

    private void MarkCards() => CountEach(NODE_KEY_HANGAR_AIRCRAFT_NEW_ID, _onCard, Owned());
}
