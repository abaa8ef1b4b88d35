using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Runs one guide script: first its entry, then the tasks that the entry has posted, one at a time, until none is left.</summary>
public sealed class GuideMachine : Component
{
    private readonly List<GuideScheduler> m_Schedules = [];
    private readonly CancellationTokenSource _stopped = new();

    /// <summary>Completed with the run. It fails with the run's error and is cancelled when the machine stops.</summary>
    public Task Finished { get; private set; } = Task.CompletedTask;

    public bool IsDone { get; private set; }

    /// <summary>Scheduler of the task that runs now.</summary>
    public GuideScheduler? CurrentScheduler { get; private set; }

    /// <summary>Cancelled when the machine stops.</summary>
    public CancellationToken Token => _stopped.Token;

    /// <summary>The node that was started last. It gives the line for an error message.</summary>
    internal GuideNode? At { get; set; }

    public void Run(GuideStatement? entry) => Finished = DoGuide(entry);

    public void Stop()
    {
        if (_stopped.IsCancellationRequested)
            return;
        _stopped.Cancel();
        foreach (GuideScheduler scheduler in m_Schedules)
            scheduler.Owner?.OnHalt();
        m_Schedules.Clear();
    }

    public void PostScheduler(GuideScheduler scheduler)
    {
        if (!scheduler.IsExpired())
            m_Schedules.Add(scheduler);
    }

    protected override void OnDestroyed() => Stop();

    private async Task DoGuide(GuideStatement? entry)
    {
        IsDone = false;
        try
        {
            await (entry?.GetExecution(this) ?? Task.CompletedTask);
            while (m_Schedules.Count > 0)
            {
                await RunReady();
                await Wait.NextFrame(Token);
                await Wait.Until(HasWork, Token);
            }

            IsDone = true;
        }
        catch (Exception error) when (error is not (OperationCanceledException or GuideStrayedException))
        {
            throw new GuideException($"{At?.Place}: {error.Message}", error);
        }
    }

    private bool HasWork()
    {
        foreach (GuideScheduler scheduler in m_Schedules)
            if (scheduler.IsReady() || scheduler.IsExpired())
                return true;
        return m_Schedules.Count == 0;
    }

    /// <summary>Runs the posted tasks that are ready, each once.</summary>
    private async Task RunReady()
    {
        for (int i = 0; i < m_Schedules.Count;)
        {
            GuideScheduler scheduler = m_Schedules[i];
            bool isLast = i == m_Schedules.Count - 1; // tasks that it posts wait for the next round
            if (scheduler.IsReady())
            {
                CurrentScheduler = scheduler;
                await (scheduler.Owner?.OnReady(this) ?? Task.CompletedTask);
                scheduler.Owner?.OnFinished();
                CurrentScheduler = null;
                m_Schedules.Remove(scheduler);
            }
            else if (scheduler.IsExpired())
            {
                m_Schedules.RemoveAt(i);
            }
            else
            {
                i++;
            }

            if (isLast)
                return;
        }
    }
}

/// <summary>A guide script that could not go on. Its message begins with the script's file and line.</summary>
public sealed class GuideException(string message, Exception cause) : Exception(message, cause);
