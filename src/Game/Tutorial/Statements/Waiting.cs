using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>Nothing else can be touched until the player has given that input, anywhere or in one place.</summary>
public sealed class GuideStatementWaitInput : GuideStatement
{
    /// <summary>Covers the screen, however it is cut.</summary>
    private static readonly Vector2 Everything = new(1650, 2200);

    /// <summary>Wait only blocks, until <see cref="GuideStatementStopWaitInput"/>.</summary>
    [FromTemplate] private readonly ClickableMask.InputType Type = ClickableMask.InputType.Click;

    [FromTemplate] private readonly Vector2 Offset = default;
    [FromTemplate] private readonly Vector2 Size = default;

    public override async Task Execute(GuideMachine runner)
    {
        ClickableMask mask = ClickableMask.Instance!;
        mask.CreateForwarder(Offset, Size == default ? Everything : Size, Type, null);
        await mask.Show(Type != ClickableMask.InputType.Wait, runner.Token);
        if (Type == ClickableMask.InputType.Wait)
            return;
        await Wait.NextFrame(runner.Token);
        mask.Hide();
    }
}

public sealed class GuideStatementStopWaitInput : GuideStatement
{
    public override Task? Execute(GuideMachine runner)
    {
        ClickableMask.Instance?.Hide();
        return null;
    }
}

public sealed class GuideStatementWaitSeconds : GuideStatement
{
    [FromTemplate] private readonly float WaitSeconds = 0;

    /// <summary>Goes on while the game's time stands still.</summary>
    [FromTemplate] private readonly bool UseRealTime = false;

    public override Task Execute(GuideMachine runner) => UseRealTime ? Wait.RealSeconds(WaitSeconds, runner.Token) : Wait.Seconds(WaitSeconds, runner.Token);
}

/// <summary>Until the question is answered with yes, or with no.</summary>
public sealed class GuideStatementWaitTrigger : GuideStatement
{
    [FromTemplate] private readonly GuideTrigger? Trigger = null;
    [FromTemplate] private readonly bool TriggerWhenNot = false;

    /// <summary>Real seconds after which it goes on all the same; 0 for never.</summary>
    [FromTemplate] private readonly float Patience = 0;

    /// <summary>Then.</summary>
    [FromTemplate] private readonly GuideStatement? OutState = null;

    public override async Task Execute(GuideMachine runner)
    {
        double end = Patience > 0 ? Time.RealNow + Patience : double.PositiveInfinity;
        await Wait.Until(() => Trigger!.TestTriggered() != TriggerWhenNot || Time.RealNow >= end, runner.Token);
        await (OutState?.GetExecution(runner) ?? Task.CompletedTask);
        await Wait.NextFrame(runner.Token);
    }
}

public sealed class GuideStatementWaitWindow : GuideStatement
{
    [FromTemplate, Names(Named.Window)] private readonly string windowName = "";

    /// <summary>Otherwise until it isn't open.</summary>
    [FromTemplate] private readonly bool waitOpen = true;

    public override Task Execute(GuideMachine runner) =>
        windowName.Length == 0 ? Task.CompletedTask : Wait.Until(() => UIWindowManager.Instance?.IsWindowOpened(windowName) == true == waitOpen, runner.Token);
}

/// <summary>Until an event of the game comes. It may come while the statement within runs.</summary>
public sealed class GuideStatementWaitGameEvent : GuideStatement
{
    [FromTemplate] private readonly EGameEvent gameEvent = EGameEvent.NONE;
    [FromTemplate] private readonly GuideStatement? run = null;

    public override async Task Execute(GuideMachine runner)
    {
        bool fired = false;
        object registrar = new();
        GameEventManager.RegisterEvent(gameEvent, _ => fired = true, registrar);
        try
        {
            if (run != null)
                await GuideErrors.Pass(GuideManager.Instance!.Run(run));
            await Wait.Until(() => fired, runner.Token);
        }
        finally
        {
            GameEventManager.UnregisterEvent(registrar);
        }
    }
}

/// <summary>Opens a window and waits until it is there.</summary>
public sealed class GuideStatementOpenWindow : GuideStatement
{
    [FromTemplate, Names(Named.Window)] private readonly string WindowName = "";
    [FromTemplate] private readonly string SetDataKey = "";
    [FromTemplate] private readonly string SetDataValue = "";

    public override Task Execute(GuideMachine runner) =>
        GuideErrors.Pass(UIWindowManager.Instance!.OpenWindow<UIGenericWindow>(WindowName, window => window.SetData(SetDataKey, SetDataValue)));
}

internal static class GuideErrors
{
    /// <summary>For what a script can do without: its error is logged, and the script goes on.</summary>
    public static async Task Pass(Task task)
    {
        try
        {
            await task;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error($"[Guide] Error: {error}");
        }
    }
}
