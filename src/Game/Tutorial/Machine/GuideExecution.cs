using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Base of the actions in guide scripts. Each run uses a copy, so fields can change.</summary>
public abstract class GuideExecution : GuideNode
{
    internal GuideExecution Copy() => (GuideExecution)MemberwiseClone();

    /// <summary>Starts the action. True when it needs <see cref="DoUpdate"/>.</summary>
    public virtual bool FirstDo(GuideMachine runner) => false;

    /// <summary>Called once a frame until it returns false.</summary>
    public virtual bool DoUpdate(GuideMachine runner) => false;

    /// <summary>Always called at the end, also after a failure or a stop. The machine may already be destroyed.</summary>
    public virtual void FinalDo(GuideMachine? runner) { }

    /// <summary>Runs a copy of the action to its end.</summary>
    internal static async Task Run(GuideExecution asset, GuideMachine runner)
    {
        runner.At = asset;
        GuideExecution copy = asset.Copy();
        try
        {
            if (copy.FirstDo(runner))
                await Wait.Until(() => !copy.DoUpdate(runner), runner.Token);
        }
        finally
        {
            copy.FinalDo(runner);
        }
    }
}

/// <summary>Base of actions that are one asynchronous method.</summary>
public abstract class GuideAsyncExecution : GuideExecution
{
    private Task? _body;

    /// <param name="token">Cancelled when the machine stops.</param>
    public abstract Task StartAsync(GuideMachine runner, CancellationToken token);

    public override bool FirstDo(GuideMachine runner)
    {
        if (_body is { IsCompleted: false })
            throw new InvalidOperationException("async execution has already in running");
        _body = StartAsync(runner, runner.Token);
        return true;
    }

    public override bool DoUpdate(GuideMachine runner)
    {
        if (_body is { IsCompleted: false })
            return true;
        _body?.GetAwaiter().GetResult(); // the task is completed: rethrows its error
        return false;
    }
}
