namespace Zentor.Game.Windows;

/// <summary>Something that comes again and again, as a window's end does. Each time it answers all who have asked since the last.</summary>
public sealed class Occasion
{
    private TaskCompletionSource<bool> _next = new();

    public Task<bool> Next => _next.Task;

    public void Come()
    {
        TaskCompletionSource<bool> come = _next;
        _next = new TaskCompletionSource<bool>(); // first: whoever is answered may ask again at once
        come.TrySetResult(true);
    }
}
