using System.Globalization;

namespace Zentor.Game.Rules;

// What the best of today's runs without an end was worth, in reputation like the boards. It is kept on this device, by its own clock.
public static partial class ZUtility
{
    private const string KEY_GAME_BEST_RECORD_TODAY_YEAR = "Game.Best.Unlimited.Distance.Record.Today.Year";

    public static int GetTodayBestRecord(long stageId)
    {
        System.DateTime today = System.DateTime.UtcNow;
        return Saved(ZDefine.KEY_GAME_BEST_RECORD_TODAT_MONTH) == today.Month && Saved(ZDefine.KEY_GAME_BEST_RECORD_TODAT_DAY) == today.Day
            && Saved(KEY_GAME_BEST_RECORD_TODAY_YEAR, today.Year) == today.Year // records of older versions have none
            ? Saved(ZDefine.KEY_GAME_BEST_RECORD_TODAY)
            : 0;

        int Saved(string key, int absent = 0) => SaveManager.GetInt(OfStage(key, stageId), absent);
    }

    /// <summary>Keeps the reputation if it is the day's best.</summary>
    public static void SetTodayBestRecord(long stageId, int value)
    {
        if (GetTodayBestRecord(stageId) >= value)
            return;
        System.DateTime today = System.DateTime.UtcNow;
        SaveManager.SetInt(OfStage(KEY_GAME_BEST_RECORD_TODAY_YEAR, stageId), today.Year);
        SaveManager.SetInt(OfStage(ZDefine.KEY_GAME_BEST_RECORD_TODAT_MONTH, stageId), today.Month);
        SaveManager.SetInt(OfStage(ZDefine.KEY_GAME_BEST_RECORD_TODAT_DAY, stageId), today.Day);
        SaveManager.SetInt(OfStage(ZDefine.KEY_GAME_BEST_RECORD_TODAY, stageId), value);
    }

    private static string OfStage(string key, long stageId) => key + stageId.ToString(CultureInfo.InvariantCulture);
}
