using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of the windows for all passes: rewards, questions about them, and the purchase of the pass.</summary>
public abstract class ZElitePassBase : UIGenericWindow
{
    [FromTemplate] private readonly PassTrack _track = null!;
    [FromTemplate] private readonly UIButton _ButtonReceiveAll = null!;

    /// <summary>Replaces the title while the player doesn't have the pass.</summary>
    [FromTemplate] private readonly UIButton _ButtonBuyPass = null!;

    [FromTemplate] private readonly SceneObject _obtained = null!;

    private Task _busy = Task.CompletedTask;
    private bool _isAdvancing;

    protected PassTrack Track => _track;

    protected long PassID { get; set; }

    protected long ShopID { get; set; }

    protected long ShopItemID { get; set; }

    /// <summary>Claims the tapped reward.</summary>
    protected abstract Task Claim(int index, PassRewardType side);

    protected abstract Task ClaimAll();

    /// <summary>Text that tells why a reward is locked, when the pass isn't the reason.</summary>
    protected abstract string LockedText(UIElitePassItem row);

    /// <summary>Text that tells how to unlock the pass's rewards.</summary>
    protected abstract string PassText { get; }

    /// <summary>Text of the button that leads to the purchase.</summary>
    protected abstract string BuyText { get; }

    /// <summary>Called when the pass was bought, before its rewards are unlocked.</summary>
    protected virtual void OnPassBought() { }

    /// <summary>Called when the pass's rewards are unlocked.</summary>
    protected virtual void OnPassOpened() { }

    protected override void OnWindowAwake()
    {
        _ButtonReceiveAll.Click.Add(() => Once(ClaimAll));
        _track.Reached = ShowButtons;
        _ButtonBuyPass.Click.Add(BuyPass);
    }

    /// <summary>Shows the pass as the servers have it. False when they don't know it, or don't answer; then nothing changes.</summary>
    public async Task<bool> RefreshPassDataFromServer()
    {
        if (await AskPass() is not { } pass)
            return false;
        ShowPass(pass);
        return true;
    }

    /// <summary>
    /// Runs one action at a time. Taps during another one are ignored. While new levels are shown, it waits for them:
    /// only then is it known how much there is to claim.
    /// </summary>
    protected Task Once(Func<Task> act)
    {
        return _busy.IsCompleted ? _busy = Run() : Task.CompletedTask;

        async Task Run()
        {
            await Wait.While(() => _isAdvancing, Destroyed);
            await act();
        }
    }

    protected Task Build() => _track.Build(PassID, RewardOnClick, BuyLevel);

    /// <summary>Called for the button on the line.</summary>
    protected virtual void BuyLevel() { }

    /// <summary>Loads the pass. Null when the servers don't know it, or don't answer.</summary>
    protected async Task<PassInfo?> AskPass()
    {
        ZClient.Instance!.SetCacheDirty(ZClient.PassCache);
        NetGetAccPassInfoAck ack = await ZClient.Instance.GetAllPassInfo([PassID]);
        PassInfo pass = ack.Succeed() ? (ack.PassList ?? []).FirstOrDefault(pass => pass.PassID > 0 && pass.PassID == PassID) : default;
        if (pass.PassID == 0)
            return null;
        if (pass.TopIndex < -1)
            Log.Error($"Error Report:GetAllPassInfo TopIndex={pass.TopIndex}");
        return pass with { TopIndex = Math.Max(pass.TopIndex, -1) };
    }

    protected void ShowPass(PassInfo pass)
    {
        _track.Show(pass);
        ShowButtons();
    }

    protected async Task AdvancePass(PassInfo pass)
    {
        ZLobbyModule.Instance?.SetBlockMask(true); // a window that has just opened removes it
        _isAdvancing = true;
        try
        {
            await _track.Advance(pass);
        }
        finally
        {
            _isAdvancing = false;
            ZLobbyModule.Instance?.SetBlockMask(false);
        }

        ShowButtons();
    }

    /// <summary>Sends the events for claimed rewards.</summary>
    protected static void TellClaimed()
    {
        new ZentorEventPlayerInfoArgs().SendEvent();
        ZClient.Instance!.SetCacheDirty(ZClient.PassCache);
        new ZentorEventCarrierElitePassReceiveRewardArgs().SendEvent();
    }

    private void ShowButtons()
    {
        _ButtonReceiveAll.Interactable = _track.HasOpenReward;
        _ButtonBuyPass.Object.SetActive(ShopItemID > 0 && !_track.Pass.ObtainPass);
        _obtained.SetActive(_track.Pass.ObtainPass);
    }

    private void RewardOnClick(int index, PassRewardType side, PassReward reward)
    {
        if (reward.IsOpen)
            Once(() => Claim(index, side)).Forget();
        else if (reward.State == PassReward.Status.Locked)
            ShowLocked(index, side, reward);
    }

    private void ShowLocked(int index, PassRewardType side, PassReward reward)
    {
        bool needsPass = side == PassRewardType.Pass && !_track.Pass.ObtainPass;
        ZUtility.Open<UIElitePassUnlockConfirmWindow>(window =>
        {
            window.Assign(reward.ItemID, reward.Count, needsPass ? PassText : LockedText(_track.Rows[index]));
            window.SetOnClickAction(needsPass && ShopItemID > 0 ? BuyPass : null, BuyText);
        });
    }

    private void BuyPass() => ZUtility.Open<UIElitePassBuyConfirmWindow>(window =>
    {
        window.Assign(ShopID, ShopItemID, _track);
        window.SetOnClickAction(() => Once(PassBought).Forget());
    });

    private async Task PassBought()
    {
        OnPassBought();
        if (await AskPass() is { } pass)
            await AdvancePass(pass);
        OnPassOpened();
    }
}
