/*
 * Runs an async test on the calling thread: Run installs the context and starts the test, then
 * carries out what Post has queued, from whatever thread, until the test's task is done.
 */
using System.Collections.Concurrent;

namespace Zentor.Networking.Tests;

/// <summary>Stands for the game's main thread: awaited tasks continue here, one after the other.</summary>
internal sealed class MainThread : SynchronizationContext
{
    private static readonly TimeSpan _patience = TimeSpan.FromMinutes(2);

    private readonly BlockingCollection<(SendOrPostCallback Go, object? State)> _due = [];

    public static void Run(Func<Task> test)
    {
        SynchronizationContext? before = Current;
        var main = new MainThread();
        SetSynchronizationContext(main);
        try
        {
            Task running = test();
            // Wakes the loop when the test ends with nothing else queued; TryTake would otherwise
            // wait until its time is up.
            running.ContinueWith(_ => main.Post(static _ => { }, null), TaskScheduler.Default);
            while (!running.IsCompleted)
            {
                if (!main._due.TryTake(out (SendOrPostCallback Go, object? State) next, _patience))
                    throw new TimeoutException("nothing happened for two minutes");
                next.Go(next.State);
            }

            // Throws the test's own exception, not an AggregateException around it.
            running.GetAwaiter().GetResult();
        }
        finally
        {
            SetSynchronizationContext(before);
        }
    }

    public override void Post(SendOrPostCallback d, object? state) => _due.Add((d, state));
}
