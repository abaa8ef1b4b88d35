using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Work on other threads that the game goes on with when it is done: templates are read and prepared, pictures unpacked. Whoever
/// runs the frames by hand can let the game's time stand still meanwhile, so that a busy machine makes no difference.
/// </summary>
public static class Background
{
    private static MainThread? _main;
    private static int _running;

    /// <summary>Until the game has got the last result. What a former loop has left doesn't count.</summary>
    public static bool IsBusy => _main == GameLoop.Main && Volatile.Read(ref _running) > 0;

    public static Task<T> Run<T>(Func<T> work) => Await(Task.Run(work));

    public static Task Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>The same for work that has begun. It is never ready at once, however fast the machine: what callers do next would depend on it.</summary>
    public static async Task<T> Await<T>(Task<T> work)
    {
        if (GameLoop.Main is not { IsCurrent: true } main)
            return await work; // asked for by other work, which is counted itself
        if (_main != main)
            (_main, _running) = (main, 0);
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
