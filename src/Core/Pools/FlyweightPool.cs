namespace Zentor.Core;

/// <summary>
/// A pool that never grows: when all items are in use, it gives out the one that has been in use longest. It also limits the
/// items rented in one frame.
/// </summary>
/// <param name="maxItems">Most items in use.</param>
/// <param name="limitItems">Most items rented until <see cref="ResetLimitCounter"/>.</param>
public sealed class FlyweightPool<T>(int maxItems, int limitItems, Func<T> rentFactory) : IDisposable
    where T : class, IFlyweightItem<T>
{
    private readonly Queue<T> _pool = new(maxItems);
    private readonly Func<T> _rentFactory = rentFactory;
    private readonly LinkedList<T> _usingPool = new();
    private readonly int _maxItems = maxItems;
    private readonly int _limitItems = limitItems;
    private int _limitCounter;

    /// <summary>Makes all items now.</summary>
    public void Fill()
    {
        while (_pool.Count + _usingPool.Count < _maxItems)
            _pool.Enqueue(_rentFactory().UsingNode.Value);
    }

    /// <summary>Null once the frame's limit is reached.</summary>
    public T? Rent()
    {
        if (_limitCounter >= _limitItems)
            return null;
        _limitCounter++;

        LinkedListNode<T> node;
        if (_usingPool.Count < _maxItems)
        {
            node = (_pool.TryDequeue(out T? idle) ? idle : _rentFactory()).UsingNode;
        }
        else
        {
            node = _usingPool.First!;
            _usingPool.Remove(node);
        }

        _usingPool.AddLast(node);
        return node.Value;
    }

    public void Return(T item)
    {
        _usingPool.Remove(item.UsingNode);
        _pool.Enqueue(item);
    }

    public void ResetLimitCounter() => _limitCounter = 0;

    public void Dispose()
    {
    }
}
