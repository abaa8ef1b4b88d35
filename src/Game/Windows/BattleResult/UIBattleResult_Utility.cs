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
    private const string LastFarthest = "Game.Last.Farthest";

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
        GameData.SetData(LastFarthest, SaveManager.GetInt(ZDefine.KEY_GAME_BEST_UNLIMITED_DISTANCE_RECORD_HISTORY));

        var pilots = new ZBattlePreResultData();
        foreach (CoreID id in (isPVP ? ZUtility.GetPVPFleetEntity(0)?.WingmanList : FlownFleet?.WingmanList) ?? [])
            if (id.ID != 0 && WingmanEntity.Resolve(id.ID) is { } pilot)
                pilots.Add(pilot);
        GameData.SetData(ZDefine.KEY_GAME_LAST_WINGMAN_LIST, pilots);
    }

    /// <summary>Keeps the distance of an endless run that was the farthest. Call it as soon as the server has the result.</summary>
    public static void KeepFarthest(int distance)
    {
        if (IsFarthest(distance))
            SaveManager.SetInt(ZDefine.KEY_GAME_BEST_UNLIMITED_DISTANCE_RECORD_HISTORY, distance);
    }

    /// <summary>True for an endless run that went farther than all before it.</summary>
    public static bool IsFarthest(int distance) => distance > GameData.GetData(LastFarthest, 0);

    public static void SetAircraftSkin(UIImage image, long skinID) =>
        ZUtility.SetCachedSprite(image, ZContentManager.Assets.GetAircraftSkin(skinID).FullImageAddr, setNativeSize: false).Forget();
}
