namespace Zentor.Workbench.Driving;

// Battles.
public sealed partial class DriveScript
{
    /// <summary>Buttons on the way from a result to the lobby; those that cover others come first.</summary>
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

    /// <summary>Taps these buttons as they appear: level-ups and films come at different times.</summary>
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
