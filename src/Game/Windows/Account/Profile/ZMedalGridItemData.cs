using System.Globalization;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A medal in the grid, with the player's progress and the condition for its next grade.</summary>
public sealed class ZMedalGridItemData : ZTesselGridItemData<ZMedalGridItemData>
{
    /// <summary>
    /// Two medals whose conditions are shown in another unit: tiers instead of their numbers, minutes instead of seconds.
    /// </summary>
    private const long OfTiers = 32005001, OfMinutes = 32013001;

    private const int Grades = 3, FirstTier = 101;

    public long CoreID { get; private set; }

    public long TemplateID { get; private set; }

    public string Name { get; private set; } = "";

    /// <summary>Condition for the next grade.</summary>
    public string Desc { get; private set; } = "";

    /// <summary>Condition of the current grade; empty without a medal.</summary>
    public string Deed { get; private set; } = "";

    public long Step { get; private set; }

    public long TotalStep { get; private set; }

    /// <summary>From 0 to 1. Exact, also where the numbers are whole minutes.</summary>
    public float Progress { get; private set; }

    public bool HasReward { get; private set; }

    public bool Done { get; private set; }

    /// <summary>From 0 for copper; below 0 without a medal.</summary>
    public int Grade { get; private set; }

    /// <summary>Number that a grade of a medal requires.</summary>
    /// <param name="level">From 1.</param>
    public static long GetAchievementMaxValue(long template, int level)
    {
        if (!ZentorDocument.Instance!.Achievement.TryGetValue(template, out Design.Achievement? row))
            throw new ArgumentException($"missing Archievement reference #{template}");
        return ZUtility.GetUnlockIDValue(row.Phase.PD[Math.Clamp(level - 1, 0, Math.Min(row.Phase.PD.Count, Grades) - 1)].UID)
            is >= 0 and var value ? value : 1;
    }

    public void Assign(AchievementEntity medal, long coreID)
    {
        ZAchievementContent content = ZContentManager.Assets.GetAchievement(medal.Template);
        CoreID = coreID;
        TemplateID = medal.Template;
        HasReward = medal.HasReward;
        Done = medal.Done;
        Grade = medal.Done ? Grades - 1 : medal.Level - 2;
        long goal = GetAchievementMaxValue(medal.Template, medal.Level);
        (Step, TotalStep) = medal.Template switch
        {
            OfTiers => (medal.HasReward ? 1 : 0, 1),
            OfMinutes when goal >= 60 => (medal.Value / 60, goal / 60),
            _ => (medal.Value, goal),
        };
        Progress = medal.Done || goal < 1 ? 1 : medal.Template == OfTiers ? Step : Math.Clamp((float)medal.Value / goal, 0, 1);
        Name = content.Name.Length > 0 ? content.Name : medal.Template.ToString(CultureInfo.InvariantCulture);
        Desc = Describe(goal);
        Deed = Grade < 0 ? "" : Describe(GetAchievementMaxValue(medal.Template, Grade + 1));
        Dirty();

        string Describe(long asked) => string.Format(CultureInfo.CurrentCulture, content.Description, medal.Template switch
        {
            OfTiers => Math.Max(asked - FirstTier + 1, 1),
            OfMinutes when asked >= 60 => asked / 60,
            _ => asked,
        });
    }
}
