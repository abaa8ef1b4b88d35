using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tutorial;

/// <summary>
/// One step of the tutorial. It is skipped if the servers have it as done, and saved there when it is finished. If the player leaves the
/// way, it starts again.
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
            // After a victory the map shows the newly opened stage first.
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

/// <summary>Runs its content only if a stage isn't won yet, which the servers have to be asked.</summary>
public sealed class GuideStatementIfNotWon : GuideStatement
{
    [FromTemplate] private readonly long Stage = 0;
    [FromTemplate] private readonly GuideStatement? Content = null;

    public override async Task Execute(GuideMachine runner)
    {
        await ZUtility.UpdateStageStatus([Stage], 0);
        if (!ZUtility.GetStageStatus(Stage).Pass && Content?.GetExecution(runner) is { } sequence)
            await sequence;
    }
}

/// <summary>
/// Leads the player into a stage until it is won. After each flight the lobby is loaded anew and the tutorial's script starts again, so a
/// lost flight changes nothing.
/// </summary>
public sealed class GuideStatementFly : GuideStatement
{
    private const float TakeOffSeconds = 4;

    [FromTemplate] private readonly long Stage = 0;

    /// <summary>Script that leads from any place in the lobby into the flight.</summary>
    [FromTemplate, Names(Named.Guide)] private readonly string GuidePath = "take-off";

    public override async Task Execute(GuideMachine runner)
    {
        while (true)
        {
            await ZUtility.UpdateStageStatus([Stage], 0);
            if (ZUtility.GetStageStatus(Stage).Pass)
                return;
            await GuideManager.Instance!.RunWithin(GuidePath);
            await Wait.RealSeconds(TakeOffSeconds, runner.Token); // the lobby is unloaded within this time, and this script with it
        }
    }
}
