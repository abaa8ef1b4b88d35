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
    private bool _checking;

    /// <summary>Without marking: the last result stands until the next change.</summary>
    public void SetMethod(Func<Task<T>>? method) => _method = method;

    public bool MethodEqual(Func<Task<T>>? method) => Equals(_method, method);

    public void SetDirty() => _dirty = true;

    /// <summary>An error of the method reaches whoever waited for this count; the next question tries again.</summary>
    public async Task<T> Check()
    {
        while (_method != null && (_dirty || _checking))
        {
            await Wait.NextFrame();
            if (_checking || !_dirty || _method == null)
                continue;
            (_checking, _dirty) = (true, false);
            try
            {
                _cache = await _method();
            }
            catch
            {
                _dirty = true;
                throw;
            }
            finally
            {
                _checking = false;
            }
        }

        return _method == null ? default! : _cache;
    }
}
