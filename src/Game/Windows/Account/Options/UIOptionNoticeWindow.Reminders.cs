using System.Runtime.CompilerServices;
using Zentor.Core;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Status = Zentor.Game.Rules.ZOptionSetting.ButtonStatus;

namespace Zentor.Game.Windows;

// Creates the reminders. There is one for each kind, and code that changes the matter registers it again.
public sealed partial class UIOptionNoticeWindow
{
    private const int
        Title = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_TITLE,
        FreeParcel = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_SUPPLY_DROP,
        SeasonReward = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_SEASON_REWARD,
        EndlessReward = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_ENDLESS_REWARD,
        EnergyFull = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_ENERGY_MESSING,
        CrewsHome = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_DEPLOYMENT_ENDED,
        FreeVoucher = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_FREESHOT_MESSING,
        PassEnding = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_ELITE_PASS_LEFT,
        UpgradeDone = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_AIRPLANE_UPGRADE;

    private const int Week = 7 * 24 * 60 * 60;

    private static readonly (int Days, int Text)[] _comeBack =
    [
        (3, ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_3_DAYS_OFFLINE),
        (7, ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_7_DAYS_OFFLINE),
        (14, ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_14_DAYS_OFFLINE),
        (30, ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_30_DAYS_OFFLINE),
    ];

    /// <summary>Key of each reminder in the game data, and the switch that enables it.</summary>
    private static readonly (string Key, Func<Status> Switch)[] _kept =
    [
        (ZDefine.KEY_NOTIFICATION_BAR_FREE_TICKET, () => Settings.IsBarNotice),
        (ZDefine.KEY_NOTIFICATION_ENDLESS_REWARD, () => Settings.IsRewardNotice),
        (ZDefine.KEY_NOTIFICATION_SEASON_REWARD, () => Settings.IsRewardNotice),
        (ZDefine.KEY_NOTIFICATION_SUPPLY_DROP_AVAILABLE, () => Settings.IsRewardNotice),
        (ZDefine.KEY_NOTIFICATION_DEPLOYMENT_ENDED, () => Settings.IsDeploymentNotice),
        (ZDefine.KEY_NOTIFICATION_ELITE_PASS_LEFT, () => Settings.IsNewEventNotice),
    ];

    /// <summary>All reminders. Some may already be over.</summary>
    public static IEnumerable<NotificationData> GetReminders()
    {
        IEnumerable<string> kept = _kept.Where(one => one.Switch() == Status.ON).Select(one => one.Key);
        if (Settings.IsLimitedTimeOnSale == Status.ON)
            kept = kept.Concat(Offers().Select(offer => offer.Key));
        return _comeBack.Select(after => RegisterPlayerOfflineNotification(after.Days))
            .Concat([RegisterEnergyNotification(), NextUpgrade()])
            .Concat(kept.Select(key => GameData.GetData<NotificationData>(key, null)))
            .OfType<NotificationData>();
    }

    /// <summary>Loads the data for all reminders from the servers. If one request fails, the others still run.</summary>
    public static async Task RegisterAll()
    {
        RegisterAirplaneUpgradeNotification();
        Func<Task>[] others =
        [
            RegisterFreeShotNotification, RegisterEndlessRewardNotification, RegisterSeasonRewardNotification,
            RegisterDeploymentNotification, RegisterElitePassNotification, () => RegisterShopOfferNotification(),
        ];
        foreach (Func<Task> register in others)
            await RegisterQuietly(register);
    }

    /// <summary>Updates the reminders of offers, which depend on the player's level, rank and purchases.</summary>
    /// <param name="shopID">Number of the shop; 0 for all.</param>
    public static Task RenewOffers(long shopID = 0) => RegisterQuietly(() => RegisterShopOfferNotification(shopID));

    public static NotificationData? RegisterEnergyNotification()
    {
        int seconds = GameTools.APCountDown(out _, out int owned, out int unit);
        Log.Info($"APCountDown:{seconds},{owned},{unit}.");
        return Settings.IsEnergyNotice == Status.ON && seconds > 0 ? Remind(EnergyFull, seconds) : null;
    }

    public static NotificationData? RegisterPlayerOfflineNotification(int days) =>
        Settings.IsAllNotice == Status.ON && _comeBack.LastOrDefault(after => after.Days <= days) is { Text: > 0 } found
            ? Remind(found.Text, TimeSpan.FromDays(days).TotalSeconds) : null;

    public static async Task RegisterFreeShotNotification()
    {
        NetBarFreeShotCoolDownAck ack = await ZClient.Instance!.BarFreeShotCoolDown();
        if (ack.Succeed())
            RegisterFreeShotNotification(ack.remainingSec);
    }

    public static void RegisterFreeShotNotification(double seconds) => Keep(ZDefine.KEY_NOTIFICATION_BAR_FREE_TICKET, FreeVoucher, seconds);

    public static async Task RegisterEndlessRewardNotification() =>
        Keep(ZDefine.KEY_NOTIFICATION_ENDLESS_REWARD, EndlessReward,
            await GetResultsCountDown(await ZUtility.GetActivities(Design.StageSubType.Unlimited)));

    public static async Task RegisterSeasonRewardNotification() =>
        Keep(ZDefine.KEY_NOTIFICATION_SEASON_REWARD, SeasonReward,
            await GetResultsCountDown(await ZUtility.GetActivities(Design.LeaderboardType.TotalReputation)));

    /// <summary>Reminds when the last dispatched team is back.</summary>
    public static async Task RegisterDeploymentNotification()
    {
        NetDispatchMissionAck ack = await ZClient.Instance!.GetDispatchMission();
        long last = (ack.Infos ?? []).Where(errand => errand.Status == eDispatchStatus.eDispatchStatus_Countdown)
            .Select(errand => DispatchEntity.Resolve(errand.Mission_CID)?.Finish_TS ?? 0).DefaultIfEmpty().Max();
        Keep(ZDefine.KEY_NOTIFICATION_DEPLOYMENT_ENDED, CrewsHome, last - ZDayChangedNotifier.GetCurrentServerTimeStamp());
    }

    /// <summary>Reminds a player who has the pass, one week before its end.</summary>
    public static async Task RegisterElitePassNotification()
    {
        bool owned = await ZUtility.GetPassInfo() is { ObtainPass: true };
        long left = owned && await ZUtility.GetElitePassInfo() is { } sold ? ZUtility.GetActivitiesSeasonEnableCountDown(sold.ShopID) : 0;
        Keep(ZDefine.KEY_NOTIFICATION_ELITE_PASS_LEFT, PassEnding, left, Week);
    }

    public static void RegisterSupplyDropNotification(double seconds) =>
        Keep(ZDefine.KEY_NOTIFICATION_SUPPLY_DROP_AVAILABLE, FreeParcel, seconds);

    /// <summary>Adds all running upgrades.</summary>
    public static void RegisterAirplaneUpgradeNotification()
    {
        foreach (ZAircraftData aircraft in ZUtility.GetOwnedAircraft())
            for (var part = EAirplaneEquipmentType.EAirplaneEquipmentType_Engine;
                part < EAirplaneEquipmentType.EAirplaneEquipmentTypeMax; part++)
            {
                if (aircraft is { Entity: { } entity } && aircraft.GetEquipmentUpgradeCD(part) is > 0 and var end)
                    RegisterAirplaneUpgradeNotification(end - ZDayChangedNotifier.GetCurrentServerTimeStamp(), entity.SerialNumber, part);
            }
    }

    /// <summary>Adds an upgrade. There is a reminder only for the one that ends first.</summary>
    /// <param name="seconds">Seconds until its end; 0 when it is over.</param>
    public static void RegisterAirplaneUpgradeNotification(double seconds, long aircraft, EAirplaneEquipmentType part)
    {
        ZUtility.RemoveAirplaneUpgradeCooldown(aircraft, (int)part);
        if (seconds <= 0)
            return;
        Log.Info($"ZLobbyModule->{nameof(RegisterAirplaneUpgradeNotification)}={seconds} seconds");
        ZUtility.AddAirplaneUpgradeCooldown(DateTime.UtcNow.AddSeconds(seconds), seconds, aircraft, (int)part);
    }

    /// <summary>
    /// Seconds until the next results of an event. Events have no end, but results each week. The last leaderboard of a row has the longest
    /// period.
    /// </summary>
    private static async Task<long> GetResultsCountDown(List<ZActivityData> events)
    {
        if (events.FirstOrDefault()?.LBActivityDesign?.ActivityType.LeaderboardEnable?.ID is not [.., var board])
            return 0;
        NetLeaderboardGetAck ack = await ZClient.Instance!.GetLeaderBoard(ELeaderboardType.Leaderboard_Personal_Local, board);
        return ack.Succeed() ? ack.LeftTime : 0;
    }

    private static async Task RegisterQuietly(Func<Task> register)
    {
        try
        {
            await ZClient.Quietly(register);
        }
        catch (Exception error) when (error is OperationCanceledException or NoAnswerException)
        {
            // The player isn't waiting for it, and it is tried again the next time.
        }
        catch (Exception error)
        {
            Log.Error(error, "Reminders");
        }
    }

    private static NotificationData? NextUpgrade() =>
        Settings.IsAllNotice == Status.ON && ZUtility.FindLeastTimeCooldown() is { } first
            ? Remind(UpgradeDone, (first.Cooldown - DateTime.UtcNow).TotalSeconds, nameof(RegisterAirplaneUpgradeNotification))
            : null;

    private static NotificationData Remind(int message, double seconds, [CallerMemberName] string source = "") =>
        new(LocalizationManager.Get(Title), LocalizationManager.Get(message), DateTime.UtcNow.AddSeconds(seconds), source);

    /// <summary>Replaces the reminder of this kind, or removes it when there is none now.</summary>
    /// <param name="seconds">Seconds until the event; a time without an end gives no reminder.</param>
    /// <param name="before">Seconds by which the reminder comes earlier.</param>
    private static void Keep(string key, int message, double seconds, double before = 0, [CallerMemberName] string source = "")
    {
        GameData.RemoveData(key);
        if (ZClient.Account == null || seconds <= before || seconds >= ZDefine.UNLIMIT_REMAIN_TIME)
            return;
        Log.Info($"ZLobbyModule->{source}={(before > 0 ? $"{seconds}-{before}=" : "")}{seconds - before} seconds");
        GameData.SetData(key, Remind(message, seconds - before, source));
    }
}
