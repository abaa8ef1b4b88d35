using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Makes an image show the aircraft that the player flies through the campaign, in its paint.</summary>
public sealed class OwnAircraft : Component
{
    /// <summary>As in the hangar, not in the air.</summary>
    [FromTemplate] private readonly bool _stands = false;

    protected override void OnCreated() => this.Listen(EGameEvent.FLEET_CHANGED, Refresh);

    protected override void OnEnabled() => Refresh();

    /// <summary>Each chapter has a fleet of its own: the one that was looked at last counts.</summary>
    private static ZAircraftData? Leader()
    {
        int chapter = SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE) - (int)StageSubType.Tier1;
        ZFleetData? fleet = ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetMain, chapter);
        return ZUtility.GetAircraftData(fleet?.LeaderAircraft ?? 0) ?? ZUtility.GetOwnedAircraft().FirstOrDefault();
    }

    private void Refresh()
    {
        if (Leader() is not { } aircraft)
            return;
        ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(aircraft.Entity is { Skin: not 0 } painted ? painted.Skin : aircraft.GetSkinDesignID(0));
        ZUtility.SetCachedSprite(Get<UIImage>(), _stands ? content.FullImageAddr : content.AloftImageAddr, setNativeSize: false).Forget();
    }
}
