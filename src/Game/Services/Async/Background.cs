using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Runs work on other threads and returns to the main thread with the result: templates are read and prepared, pictures unpacked. Tests and
/// tools that run the frames by hand stop the game's time while <see cref="IsBusy"/>, so that the machine's speed makes no difference.
/// </summary>
public static class Background
{
    private static MainThread? _main;
    private static int _running;

    /// <summary>True until the main thread has got the last result. Work that an earlier game loop has left isn't counted.</summary>
    public static bool IsBusy => _main == GameLoop.Main && Volatile.Read(ref _running) > 0;

    public static Task<T> Run<T>(Func<T> work) => Await(Task.Run(work));

    public static Task Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>
    /// Waits for work that has already started. It never continues at once, even if the work is completed: otherwise the order of the
    /// callers' next steps would depend on the machine's speed.
    /// </summary>
    public static async Task<T> Await<T>(Task<T> work)
    {
        if (GameLoop.Main is not { IsCurrent: true } main)
            return await work; // called on another thread, by work that is already counted
        if (_main != main)
        {
            _main = main;
            _running = 0;
        }

        Interlocked.Increment(ref _running);
        try
        {
            return await work.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);
        }
        finally
        {
            if (_main == main)
                Interlocked.Decrement(ref _running);
        }
    }
}
