/*
 * Spreads the player's star count over a row of chests and opens the full ones. The star
 * thresholds in the design row cut the count into one band per chest, from which size, fill and
 * status follow, so UpdateDesignAndStage has to run first. RefreshStarReward draws the count
 * stored on the device, which leaves a difference that ShowGainedNewStar animates during Welcome
 * before it stores the new count.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The day's chests for stars. They show the stars that the player has already seen; new ones fly in with the next visit.
public sealed partial class UIPVPGroupRankingPage
{
    [FromTemplate] private readonly SceneObject _goStarRewardCountDown = null!;
    [FromTemplate] private readonly Countdown _textStarRewardCountDown = null!;
    [FromTemplate] private readonly UIPVPStarRewardItem[] _uiStarRewardItemList = null!;

    private static int SeenStars
    {
        get => SaveManager.GetInt(ZDefine.KEY_PVP_STAR);
        set => SaveManager.SetInt(ZDefine.KEY_PVP_STAR, value);
    }

    public void RefreshStarReward()
    {
        // The stored count can be above the account's, for instance after a reset. The smaller one
        // keeps the chests from showing stars that the account no longer has.
        int points = Math.Min(SeenStars, ZClient.Account!.PVPStar);
        for (int i = 0; i < _uiStarRewardItemList.Length; i++)
        {
            _uiStarRewardItemList[i].SetPoint(SizeOf(i), FillOf(i, points));
            _uiStarRewardItemList[i].SetStatus(StatusOf(i, points));
        }
    }

    public async Task ShowGainedNewStar()
    {
        int before = SeenStars, now = ZClient.Account!.PVPStar;
        // Chests are filled one after the other. With an unchanged or lower count the loop doesn't
        // run at all, and the count is just stored below.
        for (int i = 0; i < _uiStarRewardItemList.Length && before < now; i++)
        {
            UIPVPStarRewardItem chest = _uiStarRewardItemList[i];
            if (FillOf(i, before) != FillOf(i, now))
                await chest.SetPointAndPlayAnimation(SizeOf(i), FillOf(i, before), FillOf(i, now));
            UIPVPStarRewardItem.UIStatus status = StatusOf(i, now);
            // The sound belongs to a chest that these stars have filled, not to one that was
            // already waiting to be opened.
            if (status == UIPVPStarRewardItem.UIStatus.Receivable && StatusOf(i, before) != status)
                AudioManager.PlaySound("unlock");
            chest.SetStatus(status);
        }

        // Stored after the last chest, so a show that fails midway starts from the old count the
        // next time.
        SeenStars = now;
    }

    /// <summary>Shows all stars of all chests flying in, for work on their show.</summary>
    public void TestingPlayStarAnimation(bool isFull)
    {
        for (int i = 0; i < _uiStarRewardItemList.Length; i++)
            _uiStarRewardItemList[i].TestingShowAnimation(SizeOf(i), isFull);
    }

    /// <summary>Shows how new stars fill the chests, without changing what the player has seen.</summary>
    public async Task TestingPlayNewGainedStar(int oldPVPStar, int newPVPStar)
    {
        for (int i = 0; i < _uiStarRewardItemList.Length; i++)
            _uiStarRewardItemList[i].SetPoint(SizeOf(i), 0);
        for (int i = 0; i < _uiStarRewardItemList.Length; i++)
            await _uiStarRewardItemList[i].SetPointAndPlayAnimation(SizeOf(i), FillOf(i, oldPVPStar), FillOf(i, newPVPStar));
    }

    private StarRewardType? ChestOf(int chest) => _pvpRankSettingDesign?.StarReward.ElementAtOrDefault(chest);

    /// <summary>Points at which a chest starts to fill, and at which it is full.</summary>
    private (int From, int To) BandOf(int chest) =>
        ((int)(chest == 0 ? 0 : ChestOf(chest - 1)?.Star ?? 0), (int)(ChestOf(chest)?.Star ?? 0));

    private int SizeOf(int chest) => BandOf(chest) is var (from, to) ? to - from : 0;

    /// <summary>
    /// With thresholds of 10 and 25, chest 1 covers 10 to 25: its size is 15, and 18 points fill 8
    /// of it, while chest 0 has 10 of 10.
    /// </summary>
    private int FillOf(int chest, int points) => Math.Clamp(points - BandOf(chest).From, 0, SizeOf(chest));

    /// <summary>
    /// The order matters: a received chest stays received whatever the points are, and they are
    /// compared with the threshold after that.
    /// </summary>
    private UIPVPStarRewardItem.UIStatus StatusOf(int chest, int points) =>
        !HasPVP || ChestOf(chest) == null ? UIPVPStarRewardItem.UIStatus.Lock
        : ZClient.Account!.GetParsedPVPStarReceive()?.ElementAtOrDefault(chest) == 1 ? UIPVPStarRewardItem.UIStatus.Received
        : points < BandOf(chest).To ? UIPVPStarRewardItem.UIStatus.Lock : UIPVPStarRewardItem.UIStatus.Receivable;

    private void OpenRewardPreview(int chest)
    {
        if (ChestOf(chest) is { } row)
            UIPVPRewardPreviewWindow.Open(row.Reward, UIPVPRewardPreviewWindow.RewardType.Star, chest);
    }

    /// <summary>Opens a full chest. Further taps are ignored until the servers have answered.</summary>
    private async Task ButtonStarRewardReceivableOnClick(int chest)
    {
        using ZMonitor.Lockable entry = ZMonitor.TryEnter($"Arena.Chest.{chest}");
        // The key contains the chest, so different chests don't block each other. The lock is held
        // until the method ends, including the show of the content.
        if (!entry)
            return;
        NetPVPStarRewardAck ack = await ZClient.Instance!.PVPStarReward(chest);
        if (!ack.Succeed())
            return;
        _uiStarRewardItemList[chest].SetStatus(UIPVPStarRewardItem.UIStatus.Received);
        await ShowOpened(ZUtility.PVP_STAR_CHEST_CONTENT_START_INDEX + chest, ack.Reward,
            ZUtility.GetPVPStarRewardTitle(chest), ZUtility.GetPVPStarRewardMsg());
    }
}
