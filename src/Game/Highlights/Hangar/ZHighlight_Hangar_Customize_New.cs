/*
 * Keeps two seen records over the same skin IDs, one for the customize button and one for the skin
 * cards. The button follows the selected aircraft, while the cards cover all owned aircraft. A
 * title view updates only the button's record and any other view only the cards', so seeing one
 * leaves the other marked.
 */
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>New skins for aircraft that the player already had. The skins of a new aircraft aren't marked.</summary>
public sealed class ZHighlight_Hangar_Customize_New : ZHighlight
{
    public const string NODE_KEY_HANGAR_CUSTOMIZE_SKIN_NEW = "Hangar.Customize.Skin.{0}.New";

    private const string Button = "Hangar.Customize.New";

    private readonly SeenRecord _onButton = new("AircraftSkinNew"), _onCard = new("AircraftSkinNew_Item");
    private long _aircraftEntityID;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_CUSTOMIZE;

    protected override Task OnRegister()
    {
        // All skins, also for aircraft that the player doesn't have yet, so that a new player starts without marks.
        List<long> all = [.. ZentorDocument.Instance!.Airplanes.Values.SelectMany(row => row.SkinID)];
        _onButton.Begin(all);
        _onCard.Begin(all);
        Group("Hangar.Customize");
        // Without data for the selected aircraft the button counts 0.
        Count(Button, "Hangar.Customize",
            () => ZUtility.GetAircraftData(_aircraftEntityID) is { } aircraft ? _onButton.FindNew([.. aircraft.Design.SkinID]).Count : 0);
        MarkCards();

        // A changed backpack can bring aircraft whose skins have no nodes yet, so the cards are
        // registered again from the current list.
        ListenToAccount(nameof(Account.AirplaneBackpack), MarkCards);
        Listen<ZentorEventHangarAircraftSelectedArgs>(EGameEvent.HANGAR_AIRCRAFT_SELECTED, args =>
        {
            // The button's checker reads this field, so it must be set before the node is
            // notified.
            _aircraftEntityID = args.AircraftEntityID;
            Notify(Button);
        });
        Listen<ZentorEventHangarSkinViewedArgs>(EGameEvent.HANGAR_SKIN_VIEWED, OnEventHangarSkinViewed);
        return Task.CompletedTask;
    }

    private void MarkCards() => CountEach(NODE_KEY_HANGAR_CUSTOMIZE_SKIN_NEW, _onCard,
        [.. ZUtility.GetOwnedAircraft().SelectMany(aircraft => aircraft.Design.SkinID)]);

    private void OnEventHangarSkinViewed(ZentorEventHangarSkinViewedArgs args)
    {
        if (!ZentorDocument.Instance!.Airplanes.TryGetValue(args.AircraftDesignID, out Airplane? row))
            return;
        if (args.IsTitle)
        {
            // The button's key holds no skin ID, so the node is notified by its own key.
            _onButton.See([.. row.SkinID]);
            Notify(Button);
        }
        else
        {
            _onCard.See([.. row.SkinID], NODE_KEY_HANGAR_CUSTOMIZE_SKIN_NEW);
        }
    }
}
