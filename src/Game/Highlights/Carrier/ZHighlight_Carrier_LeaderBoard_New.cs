/*
 * Counts 1 while the number of the first total-reputation board differs from the one saved under
 * SaveKey. Each check puts the number it found into _activityId, and opening or closing the
 * ranking window saves that field and notifies the node.
 */
using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>A new week of the score ranking, also the first, until the player has opened it.</summary>
public sealed class ZHighlight_Carrier_LeaderBoard_New : ZHighlight
{
    private const string Node = "Carrier.Leaderboard.New", SaveKey = "Carrier.Leaderboard.Session.ActivityID";

    private long _activityId;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_LEADERBOARD;

    protected override Task OnRegister()
    {
        Group("Carrier", "Carrier.Leaderboard");
        Count(Node, "Carrier.Leaderboard", _CheckLeaderboard);
        NotifyAt(EGameEvent.DAY_CHANGED, Node);
        ListenToWindow(ZDefine.WINDOW_RANKING, opened: See, closed: See); // a new week may have begun meanwhile
        return Task.CompletedTask;

        void See()
        {
            // Only the number from the last check is saved, so a board that began since then still
            // counts as new.
            SaveManager.SetInt64(SaveKey, _activityId);
            Notify(Node);
        }
    }

    private async Task<int> _CheckLeaderboard()
    {
        // Without a board the count is 0 and _activityId keeps its value.
        if ((await Ask(() => ZUtility.GetActivities(LeaderboardType.TotalReputation))).FirstOrDefault() is not { } board)
            return 0;
        _activityId = NumberOfBoard(board);
        return SaveManager.GetInt64(SaveKey) != _activityId ? 1 : 0;
    }
}
