namespace Zentor.Workbench.Driving;

// Battles.
public sealed partial class DriveScript
{
    /// <summary>What lies above comes first.</summary>
    private static readonly string[] _waysHome = ["PassBtn", "LevelUp", "Page2/Continue", "Page1/Continue", "victoryRoot"];

    private void TakeHand(string name)
    {
        string flight = Path.Combine(_folder, name);
        _battle.Record = Records && name is not ("reckless" or "forgetful" or "pilot") ? flight : null;
        _battle.Hand = name switch
        {
            "reckless" => new RecklessHand(),
            "forgetful" => new PilotHand(knowsPasswords: false),
            "pilot" => new PilotHand(),
            _ => Records ? new PilotHand() : new RecordedHand(flight),
        };
    }

    /// <summary>Levels and films come when they want to: whatever is there to be tapped is.</summary>
    private void GoHome() => Until(() =>
    {
        if (_waysHome.Select(Sight.Find).FirstOrDefault(way => way != null && Sight.TakesTouches(way)) is { } next)
        {
            Tap(next.Rect);
            Pause(0.5);
        }

        return !IsInBattle;
    }, "the flight doesn't end");

    private void Fly(string until)
    {
        Until(() => _battle.Battle?.World != null, "there is no battle");
        _battle.Fly(until, Give, () => Play());
    }
}
