/*
 * Supplies the base class with the IDs of the player's aircraft and listens to the account's
 * AirplaneBackpack field to call MarkNew.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>New aircraft of the player, on the hangar's tab and on their cards.</summary>
public sealed class ZHighlight_Hangar_Aircraft_New()
    : NewThingsHighlight("AircraftNew", ZDefine.WINDOW_HANGAR_MAIN_MENU, NODE_KEY_HANGAR_AIRCRAFT_NEW_ID, "Hangar", "Hangar.Aircraft.New")
{
    public const string NODE_KEY_HANGAR_AIRCRAFT_NEW_ID = "Hangar.Aircraft.New.{0}";

    protected override Task OnRegister()
    {
        ListenToAccount(nameof(Account.AirplaneBackpack), MarkNew);
        return base.OnRegister();
    }

    /// <summary>
    /// Gives an empty list while there is no account or no backpack, so callers needn't check for
    /// null.
    /// </summary>
    protected override List<long> Owned() => [.. (ZClient.Account?.AirplaneBackpack ?? []).Select(id => id.ID)];

    protected override int MarksFor(int things) => things;
}
