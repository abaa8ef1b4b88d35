using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Tutorial;

namespace Zentor.Workbench.Driving;

// Plays like a new player: taps where the tutorial points, flies each battle, and takes the only way on that a screen offers.
public sealed partial class DriveScript
{
    private static readonly string[] _waysOn =
    [
        "socialAuthGuest", "Status", "MessageBox/confirmBtn", "TalkBox",
        "SignOn", "Helmets/Confirm", "Agree",
        "defeatRoot/GoHome", "victoryRoot", "Page1/Continue", "Page2/Continue",
        "UIRewardWindow/confirmBtn", "UIMallRewardWindow/confirmBtn",
        "Show/closeButton", "LevelUp/closeButton", "btnSelectConfirm", "btnOptionDrink",
        "OptionItemChargeByItem/RBButton", "UIMessageWindow/btnCancel", "UIMessageWindow/btnConfirm",
    ];

    private const double BeforeReading = 0.7;
    private const double LettersPerSecond = 30;
    private const double LongestReading = 5;

    private readonly HashSet<string> _read = [];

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
            if (ReadsSomethingNew())
                return true;
            // The tutorial shows a text without a target: tap anywhere.
            Tap((Sight.Find("UIPointer")?.Get<UIPointer>()?.Target ?? Sight.Find("ClickableMask"))!.Rect);
            return true;
        }

        // Also without a paused game the tutorial's pointer shows the next step.
        if (Sight.Find("UIPointer")?.Get<UIPointer>()?.Target is { } shown && Sight.TakesTouches(shown))
        {
            if (ReadsSomethingNew())
                return true;
            Tap(shown.Rect);
            return true;
        }

        if (_battle.Battle is { World.IsGamePlaying: true, BattleUIBehaviour.IsResultShown: false }
            or { State: ZWorldBehaviourState.ReadyToStart })
        {
            Fly("");
            return true;
        }

        foreach (string way in _waysOn)
        {
            if (Sight.Find(way) is not { } found || !Sight.TakesTouches(found))
                continue;
            if (ReadsSomethingNew())
                return true;
            Tap(found.Rect);
            return true;
        }

        return false;
    }

    /// <summary>Waits while a film is made, so that its viewers can read new texts. Otherwise returns false at once.</summary>
    private bool ReadsSomethingNew()
    {
        if (Camera == null)
            return false;
        int letters = Sight.Everything().Select(node => node.Get<UIText>()?.Text).OfType<string>()
            .Where(text => _read.Add(string.Concat(text.Where(letter => !char.IsAsciiDigit(letter))))) // figures may count up for long
            .Sum(text => text.Length);
        if (letters == 0)
            return false;
        Pause(Math.Min(BeforeReading + letters / LettersPerSecond, LongestReading));
        return true;
    }
}
