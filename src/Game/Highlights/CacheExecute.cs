using Zentor.Engine;

namespace Zentor.Game.Highlights;

/// <summary>
/// Caches the result of a method until <see cref="SetDirty"/>. Several checks in one frame share one call, and there are never two calls at
/// the same time.
/// </summary>
public sealed class CacheExecute<T>(Func<Task<T>>? method)
{
    private Func<Task<T>>? _method = method;
    private T _cache = default!;
    private bool _dirty = true;
    private Task? _run;

    /// <summary>Result of the last call that has succeeded, even if it is outdated.</summary>
    public T Last => _cache;

    /// <summary>Replaces the method. The old result is kept until <see cref="SetDirty"/>.</summary>
    public void SetMethod(Func<Task<T>>? method) => _method = method;

    public bool MethodEqual(Func<Task<T>>? method) => Equals(_method, method);

    public void SetDirty() => _dirty = true;

    /// <summary>
    /// The result, from the cache or from a new call. If the method throws, so does this, and the next check tries again.
    /// </summary>
    public async Task<T> Check()
    {
        while (_method != null && (_dirty || _run != null))
            await (_run ??= Run());
        return _method == null ? default! : _cache;
    }

    private async Task Run()
    {
        await Wait.NextFrame();
        _dirty = false;
        try
        {
            if (_method is { } method)
                _cache = await method();
        }
        catch
        {
            _dirty = true;
            throw;
        }
        finally
        {
            _run = null;
        }
    }
}

/// <summary>The same for a method without a result. Errors are logged, and it is called again only after <see cref="SetDirty"/>.</summary>
public sealed class CacheExecute(Func<Task>? method)
{
    private readonly CacheExecute<bool> _control = new(Wrap(method));
    private Func<Task>? _method = method;

    public void SetMethod(Func<Task>? method) => _control.SetMethod(Wrap(_method = method));

    public bool MethodEqual(Func<Task>? method) => Equals(_method, method);

    public void SetDirty() => _control.SetDirty();

    public Task Check() => _control.Check();

    private static Func<Task<bool>>? Wrap(Func<Task>? method) => method == null ? null : async () =>
    {
        try
        {
            await method();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Core.Log.Error(error, nameof(CacheExecute));
        }

        return true;
    };
}
