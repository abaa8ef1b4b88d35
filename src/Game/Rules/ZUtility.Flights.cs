using Zentor.Core;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>
    /// Hands the data of the next flight to formation, battle and result. All values are set each time, so that none is left from the last
    /// flight.
    /// </summary>
    /// <param name="activity">Number of the event that the stage belongs to.</param>
    /// <param name="tryout">Row of the test flight.</param>
    /// <param name="testMode">True for a test flight without a result.</param>
    public static void HandOverFlight(long stage, EFleetType fleetType = EFleetType.EFleetType_FleetMain,
        int fleetIndex = 0, long activity = 0, long tryout = 0, bool testMode = false)
    {
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, stage);
        GameData.SetData(ZDefine.KEY_FLEET_TYPE, fleetType);
        GameData.SetData(ZDefine.KEY_FLEET_INDEX, fleetIndex);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ACTIVITY_ID, activity);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_TRYOUT_ID, tryout);
        GameData.SetData(ZDefine.KEY_TRYOUT_TEST_MODE, testMode);
        SaveManager.DeleteKey(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE_CACHE); // only the campaign's map sets it, right after this
    }
}
