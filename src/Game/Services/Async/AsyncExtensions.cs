using Zentor.Engine;

namespace Zentor.Game.Services;

public static class AsyncExtensions
{
    /// <summary>Done when the tween reaches its goal; never, when it is killed.</summary>
    public static IAsyncOperation ToAsync(this Tween tween)
    {
        var source = new AsyncOperationSource();
        tween.OnComplete(() => source.TrySetResult());
        return source;
    }
}
