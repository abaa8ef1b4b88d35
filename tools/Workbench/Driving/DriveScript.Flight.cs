
namespace Zentor.Workbench.Driving;

// Battles.
public sealed partial class DriveScript
{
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

    private void Fly(string until)
    {
        Until(() => _battle.Battle?.World != null, "there is no battle");
        _battle.Fly(until, Give, () => Play());
    }
}
