using Zentor.Engine;

namespace Zentor.Game.Highlights;

/// <summary>
/// Counts something when it is asked and something has changed since. Marks and questions of one frame share one count,
/// and never do two run at once.
/// </summary>
public sealed class CacheExecute<T>(Func<Task<T>>? method)
{
    private Func<Task<T>>? _method = method;
    private T _cache = default!;
    private bool _dirty = true;
    private Task? _run;

    /// <summary>What the last count that succeeded gave, however old.</summary>
    public T Last => _cache;

    /// <summary>Without marking: the last result stands until the next change.</summary>
    public void SetMethod(Func<Task<T>>? method) => _method = method;

    public bool MethodEqual(Func<Task<T>>? method) => Equals(_method, method);

    public void SetDirty() => _dirty = true;

    /// <summary>An error of the method reaches whoever waited for this count; the next question tries again.</summary>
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

/// <summary>The same for something that has no result. What fails is logged, and done again at the next mark.</summary>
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
