/*
 * Groups of tutorial steps that are steps themselves, so they can be nested. FirstDo and DoUpdate
 * return true while something still runs, and FinalDo cleans up what has been started. Both groups
 * run copies of their steps, so that the state of a run stays out of the Executions from the
 * template.
 */
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Runs steps one after the other. Each starts in the frame in which the one before has ended.</summary>
public sealed class GuideMultiExecutionSequential : GuideExecution
{
    [FromTemplate] private readonly GuideExecution[] Executions = [];

    private int m_NextIndex;
    private GuideExecution? m_Current;

    public override bool FirstDo(GuideMachine runner) => StartNext(runner);

    public override bool DoUpdate(GuideMachine runner)
    {
        // Null once the last step has ended, or if FinalDo has stopped the group.
        if (m_Current == null)
            return false;
        if (m_Current.DoUpdate(runner))
            return true;
        FinalDo(runner);
        return StartNext(runner);
    }

    /// <summary>
    /// Also called between two steps. Clearing m_Current keeps a second call from ending the same
    /// step twice.
    /// </summary>
    public override void FinalDo(GuideMachine? runner)
    {
        m_Current?.FinalDo(runner);
        m_Current = null;
    }

    private bool StartNext(GuideMachine runner)
    {
        // Goes on past steps that end in FirstDo. If A and C end at once and B lasts, the first
        // call runs A and starts B, and the call after B runs C and returns false.
        while (m_NextIndex < Executions.Length)
        {
            runner.At = Executions[m_NextIndex];
            m_Current = Executions[m_NextIndex++].Copy();
            if (m_Current.FirstDo(runner))
                return true;
            FinalDo(runner);
        }

        return false;
    }
}

/// <summary>Runs steps at the same time, and ends with the last of them.</summary>
public sealed class GuideMultiExecutionSimultaneously : GuideExecution
{
    [FromTemplate] private readonly GuideExecution[] Executions = [];

    private List<GuideExecution> Instances = [];

    public override bool FirstDo(GuideMachine runner)
    {
        Instances = []; // a list of the copy's own
        foreach (GuideExecution execution in Executions)
        {
            runner.At = execution;
            GuideExecution copy = execution.Copy();
            Instances.Add(copy);
            if (!copy.FirstDo(runner))
                End(copy, runner);
        }

        return Instances.Count > 0;
    }

    public override bool DoUpdate(GuideMachine runner)
    {
        // The index only grows past a step that still runs: End removes the finished one, and the
        // next moves into its place.
        for (int i = 0; i < Instances.Count;)
        {
            if (Instances[i].DoUpdate(runner))
                i++;
            else
                End(Instances[i], runner);
        }

        return Instances.Count > 0;
    }

    public override void FinalDo(GuideMachine? runner)
    {
        while (Instances.Count > 0)
            End(Instances[0], runner);
    }

    private void End(GuideExecution copy, GuideMachine? runner)
    {
        // Removed before its FinalDo, so that no step is ended twice.
        Instances.Remove(copy);
        copy.FinalDo(runner);
    }
}
