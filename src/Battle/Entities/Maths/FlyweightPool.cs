namespace Zentor.Battle;

/// <summary>
/// A few items for very many uses: when all are in use the one that has been so longest serves again, and in one frame
/// only so many are given out.
/// </summary>
/// <param name="maxItems">How many may be in use.</param>
/// <param name="limitItems">How many may be rented until <see cref="ResetLimitCounter"/>.</param>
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

    /// <summary>None once the frame's share is spent.</summary>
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
