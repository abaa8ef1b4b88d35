using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Platform;

// Events for the steps of the tutorial, with names for what they teach.
public sealed partial class QVAnalytics
{
    public enum TutorialStatusType
    {
        Start,
        Complete,
    }

    private static readonly (int Step, string Name)[] stepsDict =
    [
        (10, "FTUELevelFinish"), (20, "ChooseName"), (21, "MissionUnlock"), (23, "Chapter1Unlock"), (25, "Chapter1Stage1"),
        (30, "Chapter1Stage1Finish"), (32, "StageCount3"), (35, "HangerUnlock"), (40, "GotoHanger"), (45, "Chapter1Stage2"),
        (50, "Chapter1Stage2Finish"), (52, "StageCount2"), (54, "Chapter1Stage3"), (55, "Chapter1Stage3Finish"), (56, "StageCount1"),
        (57, "StoreUnlock"), (60, "GotoStore"), (61, "BaseUnlock"), (62, "BarUnlock"), (65, "GotoBar"), (70, "SetSUPandWingman"),
        (80, "Chapter1Stage4Finish"), (10000, "GuideFinish"),
    ];

    public static void LogTutorial(string step, TutorialStatusType status) =>
        Note("tutorial", ("tutorialStepID", step), ("status", status.ToString()));

    /// <summary>A new player hasn't saved a step yet, so the first one is logged when the account is loaded.</summary>
    private static void OnPlayerInfo(GameEventArgs _)
    {
        GameEventManager.UnregisterEvent(EGameEvent.PLAYER_INFO_UPDATED, OnPlayerInfo);
        if (ZClient.Account is { Tutorial_Steps: 0 })
            NoteSteps(0);
    }

    private static void OnTutorialStepSynced(GameEventArgs eventArgs)
    {
        // The special steps have no names.
        if (eventArgs
            is ZentorEventTutorialStepSyncedArgs { TutorialStepsType: not ETutorialStepsType.ETutorialStepsType_SpecialSteps } synced)
        {
            NoteSteps(synced.Steps);
        }
    }

    /// <summary>Logs the step that was reached, and once the beginning of the next.</summary>
    private static void NoteSteps(int reached)
    {
        foreach ((int step, string name) in stepsDict)
        {
            if (step == reached)
                LogTutorial(name, TutorialStatusType.Complete);
            if (step <= reached)
                continue;
            string begun = $"Analytics.tutorial_started_{step}";
            if (SaveManager.HasKey(begun))
                return;
            LogTutorial(name, TutorialStatusType.Start);
            SaveManager.SetInt(begun, 1);
            SaveManager.Save();
            return;
        }
    }
}
