namespace Zentor.Game.Windows;

/// <summary>
/// An event that can be awaited each time, such as the closing of a window. It completes all tasks that were requested since the last time.
/// </summary>
public sealed class Occasion
{
    private TaskCompletionSource<bool> _next = new();

    public Task<bool> Next => _next.Task;

    public void Come()
    {
        TaskCompletionSource<bool> come = _next;
        _next = new TaskCompletionSource<bool>(); // replaced first: the code that waits may ask for the next one at once
        come.TrySetResult(true);
    }
}
