using System.Globalization;

namespace Zentor.Game.Rules;

// The best score of today's flights in the endless stage. It is saved on this device.
public static partial class ZUtility
{
    private const string KEY_GAME_BEST_RECORD_TODAY_YEAR = "Game.Best.Unlimited.Distance.Record.Today.Year";

    public static int GetTodayBestRecord(long stageId)
    {
        DateTimeOffset today = GetGameDate();
        return Saved(ZDefine.KEY_GAME_BEST_RECORD_TODAT_MONTH) == today.Month && Saved(ZDefine.KEY_GAME_BEST_RECORD_TODAT_DAY) == today.Day
            && Saved(KEY_GAME_BEST_RECORD_TODAY_YEAR, today.Year) == today.Year // older versions didn't save the year
            ? Saved(ZDefine.KEY_GAME_BEST_RECORD_TODAY)
            : 0;

        int Saved(string key, int absent = 0) => SaveManager.GetInt(OfStage(key, stageId), absent);
    }

    /// <summary>Saves the score if it is today's best.</summary>
    public static void SetTodayBestRecord(long stageId, int value)
    {
        if (GetTodayBestRecord(stageId) >= value)
            return;
        DateTimeOffset today = GetGameDate();
        SaveManager.SetInt(OfStage(KEY_GAME_BEST_RECORD_TODAY_YEAR, stageId), today.Year);
        SaveManager.SetInt(OfStage(ZDefine.KEY_GAME_BEST_RECORD_TODAT_MONTH, stageId), today.Month);
        SaveManager.SetInt(OfStage(ZDefine.KEY_GAME_BEST_RECORD_TODAT_DAY, stageId), today.Day);
        SaveManager.SetInt(OfStage(ZDefine.KEY_GAME_BEST_RECORD_TODAY, stageId), value);
    }

    private static string OfStage(string key, long stageId) => key + stageId.ToString(CultureInfo.InvariantCulture);
}
