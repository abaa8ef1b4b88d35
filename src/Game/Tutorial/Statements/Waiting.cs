using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>Blocks the screen until the player has given that input, anywhere or at one place.</summary>
public sealed class GuideStatementWaitInput : GuideStatement
{
    /// <summary>Larger than the screen in any shape.</summary>
    private static readonly Vector2 _everything = new(1650, 2200);

    /// <summary>"Wait" only blocks, until <see cref="GuideStatementStopWaitInput"/>.</summary>
    [FromTemplate] private readonly ClickableMask.InputType Type = ClickableMask.InputType.Click;

    [FromTemplate] private readonly Vector2 Offset = default;
    [FromTemplate] private readonly Vector2 Size = default;

    public override async Task Execute(GuideMachine runner)
    {
        ClickableMask mask = ClickableMask.Instance!;
        mask.CreateForwarder(Offset, Size == default ? _everything : Size, Type, null);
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

    /// <summary>True to use real time, which also runs while the game's time is stopped.</summary>
    [FromTemplate] private readonly bool UseRealTime = false;

    public override Task Execute(GuideMachine runner) =>
        UseRealTime ? Wait.RealSeconds(WaitSeconds, runner.Token) : Wait.Seconds(WaitSeconds, runner.Token);
}

/// <summary>Waits until the condition is true, or until it is false.</summary>
public sealed class GuideStatementWaitTrigger : GuideStatement
{
    [FromTemplate] private readonly GuideTrigger? Trigger = null;
    [FromTemplate] private readonly bool TriggerWhenNot = false;

    /// <summary>Real seconds after which the script goes on in any case; 0 for never.</summary>
    [FromTemplate] private readonly float Patience = 0;

    /// <summary>Step to run after the wait, however it has ended.</summary>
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

    /// <summary>False to wait until the window is closed.</summary>
    [FromTemplate] private readonly bool waitOpen = true;

    public override Task Execute(GuideMachine runner) =>
        windowName.Length == 0 ? Task.CompletedTask
            : Wait.Until(() => UIWindowManager.Instance?.IsWindowOpened(windowName) == true == waitOpen, runner.Token);
}

/// <summary>Waits for a game event. The event can also occur while the content runs.</summary>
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

/// <summary>Opens a window and waits until it is open.</summary>
public sealed class GuideStatementOpenWindow : GuideStatement
{
    [FromTemplate, Names(Named.Window)] private readonly string WindowName = "";
    [FromTemplate] private readonly string SetDataKey = "";
    [FromTemplate] private readonly string SetDataValue = "";

    public override Task Execute(GuideMachine runner) =>
        GuideErrors.Pass(UIWindowManager.Instance!.OpenWindow<UIGenericWindow>(WindowName,
            window => window.SetData(SetDataKey, SetDataValue)));
}

internal static class GuideErrors
{
    /// <summary>For steps that a script can do without: an error is logged, and the script goes on.</summary>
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
