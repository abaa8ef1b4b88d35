using Zentor.Core;

namespace Zentor.Engine;

/// <summary>Brings every await of the main thread back to it. Its queue is emptied once a frame, more often while it grows.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly Lock _lock = new();
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private List<(SendOrPostCallback Call, object? State)> _waiting = [];
    private List<(SendOrPostCallback Call, object? State)> _running = [];

    public bool IsCurrent => Environment.CurrentManagedThreadId == _thread;

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (_lock)
            _waiting.Add((call, state));
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (IsCurrent)
        {
            call(state);
            return;
        }

        using var done = new ManualResetEventSlim();
        Post(_ =>
        {
            try
            {
                call(state);
            }
            finally
            {
                done.Set();
            }
        }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs all posted work, and what that posts in turn, up to a limit that keeps the window alive.</summary>
    internal void Run()
    {
        for (int round = 0; round < 16; round++)
        {
            lock (_lock)
            {
                if (_waiting.Count == 0)
                    return;
                (_waiting, _running) = (_running, _waiting);
            }

            foreach ((SendOrPostCallback call, object? state) in _running)
            {
                try
                {
                    call(state);
                }
                catch (Exception error)
                {
                    Log.Error(error, "a task on the main thread");
                }
            }

            _running.Clear();
        }
    }
}
