using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Tutorial;

namespace Zentor.Workbench.Driving;

// Somebody who knows nothing: taps where guides point, flies what comes, and takes the one way on that a screen offers.
public sealed partial class DriveScript
{
    private static readonly string[] _waysOn =
    [
        "socialAuthGuest", "Status", "MessageBox/confirmBtn", "TalkBox",
        "SignOn", "Helmets/Confirm", "Agree",
        "defeatRoot/GoHome", "victoryRoot", "Page1/Continue", "Page2/Continue",
        "UIRewardWindow/confirmBtn", "UIMallRewardWindow/confirmBtn", "Show/closeButton", "LevelUp/closeButton", "btnSelectConfirm", "btnOptionDrink",
        "UIMessageWindow/btnCancel", "UIMessageWindow/btnConfirm",
    ];

    private void Follow(string until)
    {
        int step = until.StartsWith("step ", StringComparison.Ordinal) ? (int)Number(until[5..]) : int.MaxValue;
        var patience = new Patience();
        while (step < int.MaxValue ? !(ZClient.Account?.Tutorial_Steps >= step) : Sight.Find(until) == null)
        {
            if (GoOn())
            {
                patience = new Patience();
                continue;
            }

            if (patience.IsOver)
                throw new CommandException($"nothing leads there. Seen now:\n{Sight.Describe()}");
            Play();
            Thread.Sleep(1);
        }
    }

    private bool GoOn()
    {
        if (ClickableMask.IsShown)
        {
            if ((Sight.Find("UIGuideLetter") ?? Sight.Find("UIPointer")) == null)
                return false;
            // Where there is only something to read, any tap will do.
            Tap((Sight.Find("UIPointer")?.Get<UIPointer>()?.Target ?? Sight.Find("ClickableMask"))!.Rect);
            return true;
        }

        // Where nothing sleeps the pointer still knows best.
        if (Sight.Find("UIPointer")?.Get<UIPointer>()?.Target is { } shown && Sight.TakesTouches(shown))
        {
            Tap(shown.Rect);
            return true;
        }

        if (_battle.Battle is { World.IsGamePlaying: true, BattleUIBehaviour.IsResultShown: false } or { State: ZWorldBehaviourState.ReadyToStart })
        {
            Fly("");
            return true;
        }

        foreach (string way in _waysOn)
        {
            if (Sight.Find(way) is not { } found || !Sight.TakesTouches(found))
                continue;
            Tap(found.Rect);
            return true;
        }

        return false;
    }
}
