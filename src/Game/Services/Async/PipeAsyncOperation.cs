namespace Zentor.Game.Services;

/// <summary>Runs operations one after another, each started when the one before is done. Errors are the steps' own business.</summary>
internal sealed class PipeAsyncOperation : IAsyncOperation
{
    private IEnumerator<IAsyncOperation>? _fromPipe;
    private Action<IAsyncOperation>? _completed;

    public PipeAsyncOperation(IEnumerable<IAsyncOperation> steps)
    {
        _fromPipe = steps.GetEnumerator();
        Advance();
    }

    public bool isDone => _fromPipe == null;

    public float progress => 0;

    public Exception? error => null;

    public event Action<IAsyncOperation> completed
    {
        add
        {
            _completed += value;
            if (isDone)
                value(this);
        }
        remove => _completed -= value;
    }

    private void Advance()
    {
        if (_fromPipe!.MoveNext())
        {
            _fromPipe.Current.completed += _ => Advance();
            return;
        }

        _fromPipe.Dispose();
        _fromPipe = null;
        _completed?.Invoke(this);
    }
}
