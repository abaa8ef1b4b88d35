using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Runs steps one after the other. Steps without waiting run in the same frame.</summary>
public sealed class GuideStatementBlock(params GuideStatement[] statements) : GuideStatement
{
    [FromTemplate] private readonly GuideStatement[] Statements = statements;

    private GuideStatementBlock()
        : this([])
    {
    }

    public override async Task Execute(GuideMachine runner)
    {
        foreach (GuideStatement statement in Statements)
            if (statement.GetExecution(runner) is { } sequence)
                await sequence;
    }
}

/// <summary>Repeats its content as long as the trigger holds.</summary>
public sealed class GuideStatementWhile : GuideStatement
{
    [FromTemplate] private readonly GuideTrigger? Trigger = null;
    [FromTemplate] private readonly GuideStatement? Content = null;

    public override async Task Execute(GuideMachine runner)
    {
        while ((Trigger ?? throw new InvalidOperationException("it asks nothing")).TestTriggered())
        {
            await (Content?.GetExecution(runner) ?? Task.CompletedTask);
            await Wait.NextFrame(runner.Token);
        }
    }
}

/// <summary>Runs one action. In scripts the action itself is written.</summary>
public sealed class GuideStatementExecute(GuideExecution? asset) : GuideStatement
{
    private GuideStatementExecute()
        : this(null)
    {
    }

    public override Task? Execute(GuideMachine runner) => asset == null ? null : GuideExecution.Run(asset, runner);
}

/// <summary>Runs its content if the condition is true when the script gets there.</summary>
public sealed class GuideStatementIf : GuideStatement
{
    [FromTemplate] private readonly GuideTrigger? Trigger = null;
    [FromTemplate] private readonly GuideStatement? TrueState = null;
    [FromTemplate] private readonly GuideStatement? FalseState = null;

    public override Task? Execute(GuideMachine runner) =>
        (Trigger ?? throw new InvalidOperationException("it asks nothing")).TestTriggered()
            ? TrueState?.GetExecution(runner)
            : FalseState?.GetExecution(runner);
}

/// <summary>Runs another script to its end.</summary>
public sealed class GuideStatementRunGuide : GuideStatement
{
    [FromTemplate, Names(Named.Guide)] private readonly string GuidePath = "";

    public override Task Execute(GuideMachine runner) => GuideManager.Instance!.RunWithin(GuidePath);
}
