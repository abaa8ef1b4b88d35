/*
 * Compares the number of the current ranking with two saved ones, for the button and for the page.
 * Each count also keeps that number in _activityID, and Save writes it when the window opens or
 * closes, so a count must have found a ranking before anything can be saved.
 */
using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>A new week of the endless stage's ranking: on the button until the page is opened, and on the page until it is left.</summary>
public sealed class ZHighlight_Mission_Endless_LeaderBoard_New : ZHighlight
{
    private const string Window = ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE_LEADERBOARD;
    private const string Outer = "Mission.Endless.Leaderboard.New.Outer", Inner = "Mission.Endless.Leaderboard.New.Inner";
    private const string Way = "Mission.Endless.LeaderBoard.Way", Node = "Mission.Endless.LeaderBoard.New";

    /// <summary>
    /// Number of the ranking found by the latest count; 0 until one was found.
    /// </summary>
    private long _activityID;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_UNLIMITED;

    protected override Task OnRegister()
    {
        Group("Mission", "Mission.Endless");
        Count(Way, "Mission.Endless", () => CheckEndlessLeaderBoard(Outer));
        Count(Node, "Mission.Endless", () => CheckEndlessLeaderBoard(Inner));
        ListenToWindow(Window, opened: () => Save(Outer, Way), closed: () =>
        {
            Save(Outer, Way); // a new week may have begun meanwhile
            Save(Inner, Node);
        });
        NotifyAt(EGameEvent.DAY_CHANGED, Way, Node);
        return Task.CompletedTask;
    }

    private async Task<int> CheckEndlessLeaderBoard(string key)
    {
        if ((await Ask(() => ZUtility.GetActivities(LeaderboardType.Unlimited))).FirstOrDefault() is not { } board)
            return 0;
        _activityID = NumberOfBoard(board);
        // If 11 is saved and the ranking is 12, the badge shows; after Save has written 12, it
        // goes.
        return SaveManager.GetInt64(key) != _activityID ? 1 : 0;
    }

    private void Save(string key, string node)
    {
        // Nothing has been counted yet, and saving 0 would overwrite the number of the ranking
        // seen last.
        if (_activityID == 0)
            return;
        SaveManager.SetInt64(key, _activityID);
        Notify(node);
    }
}
