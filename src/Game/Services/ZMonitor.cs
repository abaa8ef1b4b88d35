using System.Runtime.CompilerServices;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Named locks, so that two asynchronous flows don't run the same step at the same time:
/// <c>using var entry = ZMonitor.TryEnter("key"); if (!entry) return;</c>. Only for the main thread.
/// </summary>
public static class ZMonitor
{
    /// <summary>Holds a lock until it is disposed of. Converts to true when it holds one.</summary>
    public readonly struct Lockable : IDisposable
    {
        private readonly object? _Locked;
        private readonly object? _entry;

        internal Lockable(object key, object entry)
        {
            _Locked = key;
            _entry = entry;
        }

        // Releases only its own entry: a copy may be disposed of when another flow holds the lock.
        public void Dispose()
        {
            if (_Locked != null && Locks.TryGetValue(_Locked, out object? entry) && entry == _entry)
                Locks.Remove(_Locked);
        }

        public static implicit operator bool(Lockable handle) => handle._Locked != null;
    }

    /// <summary>Compares keys: texts by their content, other objects by reference.</summary>
    private sealed class KeyComparer : IEqualityComparer<object>
    {
        public new bool Equals(object? a, object? b) =>
            ReferenceEquals(a, b) || a is string text && text.Equals(b as string, StringComparison.Ordinal);

        public int GetHashCode(object key) => key is string ? key.GetHashCode() : RuntimeHelpers.GetHashCode(key);
    }

    private static readonly Dictionary<object, object> _lockMap = new(new KeyComparer());
    private static MainThread? _game;

    /// <summary>The locks of the current game. Those of an earlier game that was ended are never released.</summary>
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

    /// <summary>The keys of all locks that somebody holds.</summary>
    public static IReadOnlyCollection<object> Held => Locks.Keys;

    /// <summary>Holds no lock.</summary>
    public static readonly Lockable Null;

    public static Lockable TryEnter(object obj)
    {
        var entry = new object();
        return Locks.TryAdd(obj, entry) ? new Lockable(obj, entry) : Null;
    }

    public static bool Exist(object obj) => Locks.ContainsKey(obj);

    /// <summary>Tries to get the lock at once, then once a frame. After a release the first to try gets it.</summary>
    public static async Task<Lockable> WaitEnter(object obj, CancellationToken token = default)
    {
        Lockable handle = Null;
        await Wait.Until(() => handle = TryEnter(obj), token);
        return handle;
    }
}
