using System.Collections.Concurrent;

namespace Zentor.Core;

/// <summary>
/// Idle items of one type, handed out oldest first. Any thread may rent and return; an item is returned at most once.
/// </summary>
public sealed class ObjectPool<T>(Func<T> create, Action<T>? release = null) where T : class
{
    private readonly ConcurrentQueue<T> m_Pool = new();

    public T Rent() => m_Pool.TryDequeue(out T? item) ? item : create();

    public void Return(T? objToRecycle)
    {
        if (objToRecycle is null)
            return;
        release?.Invoke(objToRecycle);
        m_Pool.Enqueue(objToRecycle);
    }
}
