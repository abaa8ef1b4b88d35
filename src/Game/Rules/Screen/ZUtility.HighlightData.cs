/*
 * Asks the servers for the current state and flattens the answers into small records, with
 * entities and design sheets filling in what an answer lacks. Both pass and season queries first
 * store the pass in ZHighlightCache.PassInfo, which other code can then read and
 * ResetHighlightInfo clears. Season missions go through ParseMissionEntity, which derives their
 * flags, and CountCollectable then judges by these flags alone.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

// The servers' data on dispatch missions, letters and the season, for badges, reminders and the pass.
public static partial class ZUtility
{
    /// <summary>
    /// MissionType and checkMissionType hold these values as plain int and are compared directly,
    /// so the numbers must stay in step with the callers' numbers.
    /// </summary>
    public enum eSeasonMissionType
    {
        DAILY_MISSION = 1,
        WEEKLY_MISSION = 2,
        SEASON_MISSION = 3,
    }

    /// <param name="TeamCount">Places in the team.</param>
    /// <param name="FinishTimeStamp">Server seconds.</param>
    public sealed record ZDispatchMissionState(long EntityID, eDispatchStatus state, int TeamCount, long FinishTimeStamp);

    /// <summary>
    /// AttachmentsCount is 0 for a letter whose attachments are null.
    /// </summary>
    public sealed record ZHighlightMailData(long MailID, int AttachmentsCount, uint Timestamp);

    /// <summary>True for each track without a reward at a level of the pass.</summary>
    public sealed record ZHighlightPassReward(bool IsEliteEmpty, bool IsFreeEmpty);

    /// <summary>
    /// ParseMissionEntity sets the init properties. The settable ones belong to the whole season
    /// and are filled in by GetSeasonMissionInfo, so they are still 0 after a direct call of
    /// ParseMissionEntity.
    /// </summary>
    public sealed class ZSeasonMissionInfo
    {
        public long EntityID { get; init; }

        public long DesignID { get; init; }

        public int MissionType { get; init; } // eSeasonMissionType

        /// <summary>Server seconds at which the day's missions change.</summary>
        public long DayRefresh { get; set; }

        /// <summary>
        /// Comes from the season answer itself, unlike DayRefresh, which is read from the season
        /// entity.
        /// </summary>
        public long WeekRefresh { get; set; }

        /// <summary>From 1.</summary>
        public int WeekIndex { get; init; }

        /// <summary>Current week of the season, from 0.</summary>
        public int CurrentWeekIndex { get; set; }

        public bool ObtainPass { get; init; }

        /// <summary>
        /// Not capped at MaxValue, so a display has to expect 7 of 5.
        /// </summary>
        public int Value { get; init; }

        public int MaxValue { get; init; }

        public bool IsElite { get; init; }

        /// <summary>True when the reward was claimed.</summary>
        public bool IsGet { get; init; }

        /// <summary>
        /// True for an elite mission without the pass. Such a mission can be finished all the same,
        /// but isn't counted as collectable.
        /// </summary>
        public bool IsLocked { get; init; }

        public bool IsFinish { get; init; }
    }

    /// <summary>Null when the servers refuse.</summary>
    public static async Task<List<ZDispatchMissionState>?> GetDispatchMissionState()
    {
        NetDispatchMissionAck ack = await ZClient.Instance!.GetDispatchMission();
        // Null infos in a successful answer give an empty list, so null still means a refusal. The
        // finish time is 0 when the mission's entity can't be resolved.
        return !ack.Succeed() ? null
            : [.. (ack.Infos ?? []).Select(mission => new ZDispatchMissionState(mission.Mission_CID, mission.Status,
                mission.Labels?.Length ?? 0, DispatchEntity.Resolve(mission.Mission_CID)?.Finish_TS ?? 0))];
    }

    /// <summary>Null when there are no letters, or the servers refuse.</summary>
    public static async Task<List<ZHighlightMailData>?> GetHighlightMailData()
    {
        // Has to come before the requests, because they are what the cache could otherwise answer
        // with old data.
        ZClient.Instance!.SetCacheDirty(ZClient.MailCache);
        NetMailCountAck count = await ZClient.Instance.MailCount();
        // The count serves as the size of the list request, so 37 letters are fetched by one
        // MailList(0, 37, false). Without letters the second request is saved.
        NetMailListAck page = count.Succeed() && count.TotalCount > 0
            ? await ZClient.Instance.MailList(0, count.TotalCount, false) : default;
        return page.Mails is not { Length: > 0 } ? null
            : [.. page.Mails.Select(mail => new ZHighlightMailData(mail.MailID, mail.Attachments?.Length ?? 0, mail.Timestamp))];
    }

    /// <summary>Rewards of the current pass by level; empty without one.</summary>
    public static async Task<List<ZHighlightPassReward>> GetHighlightPassReward()
    {
        ZHighlightCache.PassInfo = await GetPassInfo();
        // Without a pass the ID is 0, for which no rewards are listed.
        long pass = ZHighlightCache.PassInfo?.PassID ?? 0;
        // A reward ID below 1 means no reward: PassRewardID 0 with FreeRewardID 12 gives (true,
        // false). IDs without a row are skipped, so an index in the result matches a level only
        // while all rows exist.
        return
        [
            .. from id in Sheets.ElitePassSetting.GetValueOrDefault(pass)?.ElitePassRewardID ?? []
               let level = Sheets.ElitePassReward.GetValueOrDefault(id)
               where level != null
               select new ZHighlightPassReward(level.PassRewardID < 1, level.FreeRewardID < 1),
        ];
    }

    /// <summary>Null without a season, or when the servers refuse.</summary>
    public static async Task<List<ZSeasonMissionInfo>?> GetSeasonMissionInfo()
    {
        ZHighlightCache.PassInfo = await GetPassInfo();
        // Needed before any mission is parsed, since it decides IsLocked. An unknown pass counts
        // as not obtained, which locks the elite missions.
        bool obtainPass = ZHighlightCache.PassInfo?.ObtainPass == true;
        ZClient.Instance!.SetCacheDirty(ZClient.SeasonCache);
        NetSeasonInfoAck ack = await ZClient.Instance.SeasonInfo();
        if (!ack.Succeed() || Season.Resolve(ack.SeasonID) is not { } season)
            return null;

        List<ZSeasonMissionInfo> missions = [];
        // An entity doesn't tell its type or track; both follow from the season's list that it
        // stands in. The result keeps this order: daily, weekly, season, with the elite missions
        // last in each.
        Add(season.DG, false, eSeasonMissionType.DAILY_MISSION);
        Add(season.DE, true, eSeasonMissionType.DAILY_MISSION);
        Add(season.WG, false, eSeasonMissionType.WEEKLY_MISSION);
        Add(season.WE, true, eSeasonMissionType.WEEKLY_MISSION);
        Add(season.SG, false, eSeasonMissionType.SEASON_MISSION);
        Add(season.SE, true, eSeasonMissionType.SEASON_MISSION);
        return missions;

        void Add(IReadOnlyList<CoreID>? entities, bool isElite, eSeasonMissionType type)
        {
            foreach (CoreID entity in entities ?? [])
            {
                // Unknown missions are left out, so the result can be shorter than the season's
                // lists.
                if (ParseMissionEntity(entity.ID, isElite, (int)type, obtainPass) is not { } mission)
                    continue;
                // Counts from 0 while the mission's WeekIndex counts from 1, so a mission of week
                // 3 is current when this is 2.
                mission.CurrentWeekIndex = season.WeekIndex;
                mission.DayRefresh = season.DayRefresh;
                mission.WeekRefresh = ack.WeekRefresh;
                missions.Add(mission);
            }
        }
    }

    /// <summary>Null for a mission that isn't known.</summary>
    public static ZSeasonMissionInfo? ParseMissionEntity(long entityID, bool IsElite, int missionType, bool obtainPass)
    {
        // Both are needed: the entity has the player's progress, and the sheet row of its template
        // has the goal and the week.
        if (MissionEntity.Resolve(entityID) is not { } entity || !Sheets.SeasonMission.TryGetValue(entity.Template, out SeasonMission? row))
            return null;
        // An EventType of 0 marks a claimed reward. IsFinish depends on progress alone, so it
        // stays true after claiming and for locked missions.
        return new ZSeasonMissionInfo
        {
            EntityID = entityID,
            DesignID = entity.Template,
            MissionType = missionType,
            WeekIndex = (int)row.Week,
            ObtainPass = obtainPass,
            Value = entity.Value,
            MaxValue = (int)row.MissionNumber,
            IsElite = IsElite,
            IsGet = entity.EventType == 0,
            IsLocked = IsElite && !obtainPass,
            IsFinish = entity.Value >= (int)row.MissionNumber,
        };
    }

    /// <summary>Number of the season's missions whose rewards can be claimed now.</summary>
    /// <param name="checkMissionType">One of eSeasonMissionType.</param>
    public static async Task<int> CheckCarrierElitePassMission(int checkMissionType, bool IsCheckWeek, int checkWeekIndex) =>
        CountCollectable((await GetSeasonMissionInfo() ?? [])
            .Where(mission => mission.MissionType == checkMissionType && (!IsCheckWeek || mission.WeekIndex == checkWeekIndex)));

    /// <summary>
    /// Of three finished missions, one already claimed and one elite without the pass, only the
    /// third counts.
    /// </summary>
    public static int CountCollectable(IEnumerable<ZSeasonMissionInfo> missions) =>
        missions.Count(mission => mission is { IsFinish: true, IsGet: false, IsLocked: false });

    public static bool IsSeasonMissionExist(long missionID) => Sheets.SeasonMission.ContainsKey(missionID);
}
