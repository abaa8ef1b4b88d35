/*
 * Shows another operation under a new result type and stores nothing but its typed handlers.
 * State, progress and error are read from the source at each access. While there are typed
 * handlers, Continue is attached to the source and passes its completion on to them.
 */
namespace Zentor.Game.Services;

/// <summary>Converts the result of another operation by a function, which runs at each read.</summary>
internal sealed class MapAsyncOperation<TFrom, TResult>(IAsyncOperation<TFrom> fromOp, Func<TFrom?, TResult?> mapFunc)
    : IAsyncOperation<TResult>
{
    private Action<IAsyncOperation<TResult>>? _completed;

    public bool isDone => fromOp.isDone;

    public float progress => fromOp.progress;

    public Exception? error => fromOp.error;

    /// <summary>
    /// Read before completion or after a failure, this hands the source's default value to the
    /// function, which must accept it.
    /// </summary>
    public TResult? result => mapFunc(fromOp.result);

    public event Action<IAsyncOperation<TResult>> completed
    {
        add
        {
            bool first = _completed == null;
            _completed += value;
            // The handler must be in _completed by now, because a completed source calls Continue
            // during this subscription. Continue won't run again for later handlers, so those are
            // called directly.
            if (first)
                fromOp.completed += Continue; // calls at once when the source is completed already
            else if (isDone)
                value(this);
        }
        remove
        {
            _completed -= value;
            if (_completed == null)
                fromOp.completed -= Continue;
        }
    }

    event Action<IAsyncOperation> IAsyncOperation.completed
    {
        add => ((IAsyncOperation)fromOp).completed += value;
        remove => ((IAsyncOperation)fromOp).completed -= value;
    }

    private void Continue(IAsyncOperation<TFrom> source) => _completed?.Invoke(this);
}
