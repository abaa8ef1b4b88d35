using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

// The season's pass. It is sold in a shop, and the servers know which players have it.
public static partial class ZUtility
{
    /// <summary>The shop's answer sets only the ids of shop and item; the rest comes from the player's own state.</summary>
    public sealed class ZElitePassInfo
    {
        public long ShopID { get; init; }

        public long ShopItemID { get; init; }

        public long PassID { get; init; }

        public bool ObtainPass { get; init; }

        public long FreeRStep { get; init; }

        public long PassRStep { get; init; }

        public long TopIndex { get; init; }
    }

    /// <summary>The servers' last answers for badges, reminders and windows. Cleared when another player signs in.</summary>
    public static class ZHighlightCache
    {
        public static long PassID { get; set; }

        public static ZElitePassInfo? PassInfo { get; set; }

        public static void Clear()
        {
            PassID = 0;
            PassInfo = null;
        }
    }

    /// <summary>
    /// Whether the player has the pass. It is requested once for each account, because the colour of names depends on it.
    /// </summary>
    public sealed class ZPlayerElitePassInfo : ISingleton<ZPlayerElitePassInfo>
    {
        private long _account;
        private Task _asked = Task.CompletedTask;
        private bool _ObtainPass;
        private int _told; // counts the calls of <see cref="SetElitePassUser"/>, which overrule a request that is still running

        public async Task<bool> IsElitePassUser()
        {
            if (ZClient.Account is { } account && _account != account.ID.ID)
            {
                _account = account.ID.ID;
                _asked = Ask();
            }

            await _asked;
            return _ObtainPass;
        }

        /// <summary>Lets the next call of <see cref="IsElitePassUser"/> request the state again: with a season its pass ends.</summary>
        public void Forget() => _account = 0;

        /// <summary>Sets the state after a purchase. It overrules the answer of a request that is still running.</summary>
        public void SetElitePassUser(bool obtainPass)
        {
            _ObtainPass = obtainPass;
            _told++;
        }

        private async Task Ask()
        {
            _ObtainPass = false;
            int told = _told;
            try
            {
                ZHighlightCache.PassInfo = await ZClient.Quietly(GetPassInfo);
                if (told == _told)
                    _ObtainPass = ZHighlightCache.PassInfo?.ObtainPass == true;
            }
            catch (Exception error)
            {
                _account = 0; // so that the next call requests it again
                if (error is not OperationCanceledException)
                    Log.Error(error, nameof(ZPlayerElitePassInfo));
            }
        }
    }

    /// <summary>Null when no pass is sold.</summary>
    public static async Task<ZElitePassInfo?> GetElitePassInfo()
    {
        NetGetShopsAck ack = await ZClient.Instance!.GetAllShops(false);
        return !ack.Succeed() ? null : (
            from shop in ack.Shops ?? []
            let pass = Sheets.ShopSetting.GetValueOrDefault(shop.id)?.PageType?.Pass
            where pass != null
            select new ZElitePassInfo { ShopID = shop.id, ShopItemID = pass.ShopItemID, PassID = pass.ElitePass }).FirstOrDefault();
    }

    /// <summary>The player's progress in the current pass. Null when there is none.</summary>
    public static async Task<ZElitePassInfo?> GetPassInfo()
    {
        if (ZHighlightCache.PassID <= 0)
        {
            if (await GetElitePassInfo() is not { } sold)
                return null;
            ZHighlightCache.PassID = sold.PassID;
        }

        NetGetAccPassInfoAck ack = await ZClient.Instance!.GetAllPassInfo([ZHighlightCache.PassID]);
        return !ack.Succeed() ? null : (
            from pass in ack.PassList ?? []
            where pass.PassID > 0 && pass.PassID == ZHighlightCache.PassID
            select new ZElitePassInfo
            {
                PassID = pass.PassID,
                ObtainPass = pass.ObtainPass,
                FreeRStep = pass.FreeRStep,
                PassRStep = pass.PassRStep,
                TopIndex = pass.TopIndex,
            }).FirstOrDefault();
    }

    /// <summary>
    /// Highest level that a player with the pass can reach until the season ends, with all missions of every day and week.
    /// </summary>
    public static int GetReachableSeasonLevel(long seasonEnds)
    {
        if (Season.Resolve(Account.SeasonID) is not { } season
            || Sheets.SeasonSetting.GetValueOrDefault(season.Template) is not { } setting)
        {
            return Account.SeasonLV;
        }

        Design.GameConfig config = Sheets.GameConfigs;
        IEnumerable<long> ToCome(IEnumerable<long> missions) =>
            missions.Where(id => Sheets.SeasonMission.GetValueOrDefault(id) is { } row && Account.CanDo(Sheets, row));
        long Worth(IEnumerable<long> missions, long drawn)
        {
            long[] scores = [.. missions.Select(id => (long)(Sheets.SeasonMission.GetValueOrDefault(id)?.SeasonScore ?? 0))];
            return drawn > 0 && drawn < scores.Length ? scores.Sum() * drawn / scores.Length : scores.Sum();
        }

        long score = Account.SeasonScore + Worth(
            season.AllMissions()
                .Select(id => MissionEntity.Resolve(id.ID)).OfType<MissionEntity>()
                .Where(mission => mission.EventType != 0).Select(mission => mission.Template), 0);
        long days = Math.Max(0, (seasonEnds - season.DayRefresh) / (24 * 60 * 60));
        score += days * (Worth(ToCome(setting.DailyGeneral), config.DailyGeneralRandomNum)
            + Worth(ToCome(setting.DailyElite), config.DailyEliteRandomNum));
        for (int week = season.WeekIndex + 1; week < setting.WeeklyGeneral.Count; week++)
            score += Worth(ToCome(setting.WeeklyGeneral[week].ID), config.WeeklyGeneralRandomNum)
                + Worth(ToCome(setting.WeeklyElite.ElementAtOrDefault(week)?.ID ?? []), config.WeeklyEliteRandomNum);

        return Sheets.Raise(Account.SeasonLV, score,
            Sheets.ElitePassSetting.GetValueOrDefault(setting.ElitePassID)?.ElitePassRewardID.Count ?? 0).Level;
    }
}
