/*
 * Tutorial steps that ask the server for something through ZClient and then show the result in a
 * window. Both do nothing for an ID below 1. The present can be asked for again after a failure,
 * while the unlocking runs under a lock that it shares with other full-screen effects.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tutorial;

/// <summary>Gives the player a present, once, and waits until it was shown.</summary>
public sealed class GuideExecutionClaimTutorialChest : GuideAsyncExecution
{
    private const long
        FailedTitle = ZDefine.LOCALIZATION_MESSAGE_WINDOW_DEFAULT_TITLE,
        FailedMessage = ZDefine.LOCALIZATION_TUTORIAL_CLAIM_CHEST_FAILED_MESSAGE;

    [FromTemplate, Names(Named.Chest)] private readonly long ID = 0;
    [FromTemplate, Names(Named.Text)] private readonly long CustomTitleID = 0;
    [FromTemplate, Names(Named.Text)] private readonly long CustomMessageID = 0;

    public override Task StartAsync(GuideMachine runner, CancellationToken token) => ID > 0 ? Claim() : Task.CompletedTask;

    /// <summary>
    /// Calls itself again from the confirm button of the failure window, so the player can retry
    /// after each failure. Only a successful answer leads to the reward window.
    /// </summary>
    private async Task Claim()
    {
        NetTutorialChestAck ack = await ZClient.Instance!.TutorialChest(ID);
        if (ack.Succeed())
        {
            await ZUtility.ShowRewardWindow(null, ack.Reward, CustomTitleID, CustomMessageID);
            return;
        }

        ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
        {
            DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
            ButtonMode = UIMessageWindow.ButtonMode.Confirm,
            Title = LocalizationManager.Get(FailedTitle),
            Msg = LocalizationManager.Get(FailedMessage),
            ActionConfirm = () => Claim().Forget(),
        });
    }
}

/// <summary>Unlocks a system and shows that to the player.</summary>
public sealed class GuideExecutionSetSystemUnlocked : GuideAsyncExecution
{
    [FromTemplate, Names(Named.SystemUnlock)] private readonly long ID = 0;

    /// <summary>True to wait until the player has seen it.</summary>
    [FromTemplate] private readonly bool waitFinish = true;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        if (ID < 1)
            return;
        using ZMonitor.Lockable effect = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, token);
        // The lock is held from here until the method ends, even by an exception, so a flow that
        // waits for the same key can't start its effect in between. The window comes after the
        // server's answer.
        await ZClient.Instance!.SetSystemUnlocked(ID);
        await ZUtility.TryPlaySystemUnlockWindow(ID, waitFinish);
    }
}
