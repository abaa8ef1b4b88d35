using Zentor.Engine;

namespace Zentor.Game.Services;

public static class AsyncExtensions
{
    /// <summary>An operation that completes when the tween reaches its goal. It never completes when the tween is killed.</summary>
    public static IAsyncOperation ToAsync(this Tween tween)
    {
        var source = new AsyncOperationSource();
        tween.OnComplete(() => source.TrySetResult());
        return source;
    }
}
