using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Something that a script does. Each run works on a copy, so its fields may change.</summary>
public abstract class GuideExecution : GuideNode
{
    internal GuideExecution Copy() => (GuideExecution)MemberwiseClone();

    /// <summary>True when it goes on with <see cref="DoUpdate"/>.</summary>
    public virtual bool FirstDo(GuideMachine runner) => false;

    /// <summary>Once a frame while it is true.</summary>
    public virtual bool DoUpdate(GuideMachine runner) => false;

    /// <summary>Always the last step, also of one that failed or was stopped. There may be no machine any more.</summary>
    public virtual void FinalDo(GuideMachine? runner) { }

    /// <summary>Runs a copy to its end.</summary>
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

/// <summary>An execution that is one asynchronous piece of work.</summary>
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
        _body?.GetAwaiter().GetResult(); // done: throws what went wrong
        return false;
    }
}
