using System.Runtime.CompilerServices;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Named locks that keep two asynchronous flows from running the same step at once:
/// <c>using var entry = ZMonitor.TryEnter("key"); if (!entry) return;</c>. Main thread only.
/// </summary>
public static class ZMonitor
{
    /// <summary>The right to a key until it is disposed. True when there is one.</summary>
    public readonly struct Lockable : IDisposable
    {
        private readonly object? _Locked;
        private readonly object? _entry;

        internal Lockable(object key, object entry) => (_Locked, _entry) = (key, entry);

        // A copy may be disposed after somebody else has entered: only the entry that this handle made may go.
        public void Dispose()
        {
            if (_Locked != null && Locks.TryGetValue(_Locked, out object? entry) && entry == _entry)
                Locks.Remove(_Locked);
        }

        public static implicit operator bool(Lockable handle) => handle._Locked != null;
    }

    /// <summary>Texts are one key when they read the same, other objects only when they are the same.</summary>
    private sealed class KeyComparer : IEqualityComparer<object>
    {
        public new bool Equals(object? a, object? b) => ReferenceEquals(a, b) || a is string text && text.Equals(b as string, StringComparison.Ordinal);

        public int GetHashCode(object key) => key is string ? key.GetHashCode() : RuntimeHelpers.GetHashCode(key);
    }

    private static readonly Dictionary<object, object> _lockMap = new(new KeyComparer());
    private static MainThread? _game;

    /// <summary>Those of this game: whoever held one when another game ended never lets go.</summary>
    private static Dictionary<object, object> Locks
    {
        get
        {
            if (_game != GameLoop.Main)
                _lockMap.Clear();
            _game = GameLoop.Main;
            return _lockMap;
        }
    }

    /// <summary>The handle that holds nothing.</summary>
    public static readonly Lockable Null;

    public static Lockable TryEnter(object obj)
    {
        var entry = new object();
        return Locks.TryAdd(obj, entry) ? new Lockable(obj, entry) : Null;
    }

    public static bool Exist(object obj) => Locks.ContainsKey(obj);

    /// <summary>Tries at once, then once a frame. Whoever asks first after a release gets in.</summary>
    public static async Task<Lockable> WaitEnter(object obj, CancellationToken token = default)
    {
        Lockable handle = Null;
        await Wait.Until(() => handle = TryEnter(obj), token);
        return handle;
    }
}
