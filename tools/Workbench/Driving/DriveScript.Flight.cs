using Zentor.Core;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Services;
using Zentor.Networking;

namespace Zentor.Workbench.Driving;

// Battles.
public sealed partial class DriveScript
{
    private void Depart(string rest)
    {
        bool isClosed = rest.EndsWith(" closed", StringComparison.Ordinal);
        Wait(Depart(Number(isClosed ? rest[..^7] : rest, "a stage"), isClosed));
    }

    /// <summary>As the lobby's windows do it.</summary>
    private static async Task Depart(long stage, bool isClosed)
    {
        if (!isClosed && !(await ZClient.Instance!.StageEnter(stage, EFleetType.EFleetType_FleetMain, 0)).Succeed())
            throw new CommandException("the server doesn't let the player fly there");
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, stage);
        ModuleManager.Instance!.LoadModule(ZDefine.MODULE_GAME);
    }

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
