using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tutorial;

/// <summary>
/// A step on the way of a new player: passed over when it is done, saved on the servers when it has been done now. It begins
/// anew when the player strays.
/// </summary>
public sealed class GuideStatementStep : GuideStatement
{
    private static readonly GuideTriggerIsLobbyAtRest _atRest = new();

    [FromTemplate] private readonly int Number = 0;
    [FromTemplate] private readonly GuideStatement? Content = null;

    public override async Task Execute(GuideMachine runner)
    {
        if (ZClient.Account!.Tutorial_Steps >= Number)
            return;
        while (true)
        {
            // After a win the way opens on the map first.
            await Wait.Until(_atRest.TestTriggered, runner.Token);
            try
            {
                await (Content?.GetExecution(runner) ?? Task.CompletedTask);
                break;
            }
            catch (GuideStrayedException strayed)
            {
                Log.Info($"[Guide] {strayed.Message}: step {Number} begins anew");
            }
        }

        await ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, Number, 0);
    }
}

/// <summary>
/// Until a stage is won: whoever hasn't won it is led to take off, and comes back to a lobby where the script begins anew. Lost
/// flights change nothing.
/// </summary>
public sealed class GuideStatementFly : GuideStatement
{
    private const float TakeOffSeconds = 4;

    [FromTemplate] private readonly long Stage = 0;

    /// <summary>Leads from anywhere in the lobby into the flight.</summary>
    [FromTemplate, Names(Named.Guide)] private readonly string GuidePath = "take-off";

    public override async Task Execute(GuideMachine runner)
    {
        while (true)
        {
            await ZUtility.UpdateStageStatus([Stage], 0);
            if (ZUtility.GetStageStatus(Stage).Pass)
                return;
            await GuideManager.Instance!.RunWithin(GuidePath);
            await Wait.RealSeconds(TakeOffSeconds, runner.Token); // by then the lobby is gone, and this script with it
        }
    }
}
