/*
 * Builds the reward lines of one leaderboard from the design sheets, with the player's own line
 * above the list. Show is the entry point, and each call destroys the lines of the previous call
 * before it copies new ones from the sample. The board's design gives the reward IDs in order, and
 * the player's rank decides which of them is marked. Fill writes the same text and reward into a
 * list line and, for the marked one, into the line on top.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Rewards for the places of a leaderboard. The player's own is on top and marked in the list.</summary>
public sealed class UILeaderBoardRewards : Component
{
    [FromTemplate] private readonly SceneObject _goNoRewawrd = null!;
    [FromTemplate] private readonly UIStageReward _uiPlayerRewardItem = null!;
    [FromTemplate] private readonly Sprite _imageRewardBGLight = null!;
    [FromTemplate] private readonly Sprite _imageRewardBGNormal = null!;
    [FromTemplate] private readonly UIScrollView _scrollRectReward = null!;
    [FromTemplate] private readonly SceneObject _goRewardRoot = null!;
    [FromTemplate] private readonly UIStageReward _uiRewardItemRes = null!;

    private readonly List<UIStageReward> _rewardItemList = [];

    /// <param name="board">Row of the sheet LeaderboardSetting; one that doesn't exist has no rewards.</param>
    /// <param name="isLocal">True for the local board, false for the world's.</param>
    public void Show(long board, NetLeaderboardGetAck info, bool isLocal)
    {
        foreach (UIStageReward line in _rewardItemList)
            line.Object.Destroy();
        // Without clearing, the next call would destroy the same lines a second time.
        _rewardItemList.Clear();

        AllDataSheet design = ZentorDocument.Instance!;
        if (!design.LeaderboardSetting.TryGetValue(board, out LeaderboardSetting? setting))
            Log.Error($"Invalid leader board setting ID {board}");
        SLeaderboardInfo own = info.self_LB_Info;
        // -1 without a place or an answer, so that no line is marked as the player's.
        long mine = setting != null && own is { rank: > 0, score: >= 0 } && own.rank <= info.totalPlayerCount
            ? ZUtility.GetLeaderBoardRewardIDByRank(board, own.rank, info.totalPlayerCount, isLocal) : -1;
        // Starts from the state without a reward. Only a match in the loop below reverses it, so a
        // missing board, an empty list or a player without a place keeps this state.
        _goNoRewawrd.SetActive(true);
        _uiPlayerRewardItem.Object.SetActive(false);
        LeaderboardReward? before = null;
        // Without a setting the list is empty and no line is made.
        foreach (long id in (isLocal ? setting?.LeaderboardRewardID : setting?.GlobalRewardID) ?? [])
        {
            if (!design.LeaderboardReward.TryGetValue(id, out LeaderboardReward? reward))
            {
                Log.Error($"Invalid leader board reward ID {id} in leader board setting ID {board}");
                continue;
            }

            string places = UIActivityDetailWindow_SimpleLeaderBoard.GetRangeDesc(reward, before);
            // An ID without a row was skipped above and doesn't count as the line before, so the
            // next range is described against the last valid one.
            before = reward;
            UIStageReward line = _uiRewardItemRes.Copy(_goRewardRoot);
            _rewardItemList.Add(line);
            Fill(line, places, reward.RewardID);
            line.SetBGSprite(id == mine ? _imageRewardBGLight : _imageRewardBGNormal);
            // With the IDs 11, 12 and 13 and 12 as the player's, all three get a line, but only 12
            // goes on to fill the line on top.
            if (id != mine)
                continue;
            _goNoRewawrd.SetActive(false);
            Fill(_uiPlayerRewardItem, places, reward.RewardID);
        }

        // The layout comes first, so that the scroll position is set for the size of the new
        // lines.
        UILayout.Rebuild(_goRewardRoot);
        _scrollRectReward.VerticalPosition = 1;
    }

    private static void Fill(UIStageReward line, string places, long give)
    {
        line.SetTitle(places);
        line.Assign(give, clear: false).Forget($"{line}, {give}");
    }
}
