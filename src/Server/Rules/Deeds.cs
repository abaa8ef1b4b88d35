using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>Counts the player's deeds for medals and for the season's missions.</summary>
public sealed class Deeds(AllDataSheet design, Conditions conditions)
{
    /// <summary>EventType of a mission whose reward was collected.</summary>
    private const int Collected = 0;

    /// <summary>Adds to a count, for medals that need something done several times.</summary>
    public void Add(Player player, UnlockType.CatOneofCase deed, long count) =>
        Set(player, deed, player.Records[Record.Deed, (long)deed] + count);

    /// <summary>For medals that keep the best: one flight's damage, the longest run.</summary>
    public void Best(Player player, UnlockType.CatOneofCase deed, long value) =>
        Set(player, deed, Math.Max(player.Records[Record.Deed, (long)deed], value));

    /// <summary>Adds to a count, for the season's missions.</summary>
    public void Add(Player player, MissisonConditionType deed, int count)
    {
        if (deed == MissisonConditionType.MdoNotProcess || player.Account.SeasonID == 0
            || player.Find<Season>(player.Account.SeasonID) is not { } season)
        {
            return;
        }

        foreach (MissionEntity mission in player.All<MissionEntity>([.. season.AllMissions()]))
        {
            if (mission.EventType == Collected
                || design.SeasonMission.GetValueOrDefault(mission.Template) is not { } row || row.MissionCondition != deed)
            {
                continue;
            }

            int value = (int)Math.Min((long)mission.Value + count, row.MissionNumber);
            if (value == mission.Value)
                continue;
            mission.Value = value;
            if (value >= row.MissionNumber)
                Notices.Raise(player, News.Missions);
        }
    }

    /// <summary>Turns the season's score into levels, as far as there are rewards for them. At the last one the score stays full.</summary>
    public void RaiseSeason(Player player)
    {
        Account account = player.Account;
        long pass = player.Find<Season>(account.SeasonID) is { } season
            ? design.SeasonSetting.GetValueOrDefault(season.Template)?.ElitePassID ?? 0 : 0;
        int top = design.ElitePassSetting.GetValueOrDefault(pass)?.ElitePassRewardID.Count ?? 0;
        (account.SeasonLV, long score) = design.Raise(account.SeasonLV, account.SeasonScore, top);
        account.SeasonScore = (int)score;
    }

    /// <summary>The objects through which the client shows medals. New rows of the sheet get theirs at the next login.</summary>
    public void AddMedals(Player player)
    {
        Account account = player.Account;
        HashSet<long> known = [.. player.All<AchievementEntity>(account.Achievements).Select(medal => medal.Template)];
        foreach ((long id, Achievement row) in design.Achievement)
        {
            if (known.Contains(id))
                continue;
            var medal = player.Add<AchievementEntity>();
            medal.Template = id;
            medal.EventType = (int)(row.EventType?.CatCase ?? 0);
            medal.Level = 1;
            account.Achievements = Items.With(account.Achievements, medal);
            Update(player, medal);
        }
    }

    /// <summary>Shows a medal's counter and whether its present level is reached.</summary>
    public void Update(Player player, AchievementEntity medal)
    {
        if (design.Achievement.GetValueOrDefault(medal.Template)?.Phase?.PD is not { } phases || medal.Done || medal.Level > phases.Count)
            return;
        int value = (int)Math.Min(player.Records[Record.Deed, medal.EventType], int.MaxValue);
        if (medal.Value != value)
            medal.Value = value;
        bool isReached = conditions.Holds(player, phases[medal.Level - 1].UID);
        if (medal.HasReward != isReached)
            medal.HasReward = isReached;
        if (isReached)
            Notices.Raise(player, News.Medals);
    }

    /// <summary>Looks at the medals for a deed again; some ask for more than its counter.</summary>
    public void Review(Player player, UnlockType.CatOneofCase deed)
    {
        foreach (AchievementEntity medal in player.All<AchievementEntity>(player.Account.Achievements))
            if (medal.EventType == (int)deed)
                Update(player, medal);
    }

    private void Set(Player player, UnlockType.CatOneofCase deed, long value)
    {
        if (player.Records[Record.Deed, (long)deed] == value)
            return;
        player.Records[Record.Deed, (long)deed] = value;
        Review(player, deed);
    }
}
