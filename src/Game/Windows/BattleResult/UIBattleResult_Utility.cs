using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Saves the state before the server's answer, so that the result can show the changes.</summary>
public static class UIBattleResult_Utility
{
    internal static Fleet? FlownFleet =>
        ZUtility.GetFleetEntity(GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain),
            GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0));

    /// <summary>Call it before the request whose answer will be shown.</summary>
    public static void SetupPreResultData(bool isPVP)
    {
        Account account = ZClient.Account ?? throw new InvalidOperationException("nobody is signed in");
        GameData.SetData(ZDefine.KEY_GAME_LAST_ACCOUNT_LV, account.Level);
        GameData.SetData(ZDefine.KEY_GAME_LAST_ACCOUNT_EXP, account.Exp);
        GameData.SetData(ZDefine.KEY_GAME_LAST_ENERGY, account.ActionPoint);
        GameData.SetData(ZDefine.KEY_GAME_LAST_ENERGY_CAP, account.MaximumActionPoint);

        var pilots = new ZBattlePreResultData();
        foreach (CoreID id in (isPVP ? ZUtility.GetPVPFleetEntity(0)?.WingmanList : FlownFleet?.WingmanList) ?? [])
            if (id.ID != 0 && WingmanEntity.Resolve(id.ID) is { } pilot)
                pilots.Add(pilot);
        GameData.SetData(ZDefine.KEY_GAME_LAST_WINGMAN_LIST, pilots);
    }

    public static void SetAircraftSkin(UIImage image, long skinID) =>
        ZUtility.SetCachedSprite(image, ZContentManager.Assets.GetAircraftSkin(skinID).FullImageAddr, setNativeSize: false).Forget();
}
