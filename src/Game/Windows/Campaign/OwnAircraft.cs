using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows the leader's aircraft of the campaign's or the events' fleet, with its skin, in the image on the same object.</summary>
public sealed class OwnAircraft : Component
{
    /// <summary>True for the picture in the hangar, false for the one in flight.</summary>
    [FromTemplate] private readonly bool _stands = false;

    /// <summary>True for the leader who flies events.</summary>
    [FromTemplate] private readonly bool _fliesEvents = false;

    protected override void OnCreated() => this.Listen(EGameEvent.FLEET_CHANGED, Refresh);

    protected override void OnEnabled() => Refresh();

    /// <summary>The leader. Each chapter has its own fleet; the one that was opened last counts.</summary>
    private ZAircraftData? Leader()
    {
        // From 0. Before any was opened, it is the first.
        int chapter = Math.Max(SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE) - (int)StageSubType.Tier1, 0);
        ZFleetData? fleet = _fliesEvents
            ? ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetActivity, 0)
            : ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetMain, chapter);
        return ZUtility.GetAircraftData(fleet?.LeaderAircraft ?? 0) ?? ZUtility.GetOwnedAircraft().FirstOrDefault();
    }

    private void Refresh()
    {
        if (Leader() is not { } aircraft)
            return;
        ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(
            aircraft.Entity is { Skin: not 0 } painted ? painted.Skin : aircraft.GetSkinDesignID(0));
        ZUtility.SetCachedSprite(Get<UIImage>(), _stands ? content.FullImageAddr : content.AloftImageAddr, setNativeSize: false).Forget();
    }
}
