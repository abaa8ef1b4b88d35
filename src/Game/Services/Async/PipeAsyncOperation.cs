namespace Zentor.Game.Services;

/// <summary>Runs operations one after another, each when the previous one is completed. An error in one doesn't stop the next.</summary>
internal sealed class PipeAsyncOperation : AsyncOperationSource
{
    private readonly IEnumerator<IAsyncOperation> _fromPipe;

    public PipeAsyncOperation(IEnumerable<IAsyncOperation> steps)
    {
        _fromPipe = steps.GetEnumerator();
        Advance();
    }

    private void Advance()
    {
        if (_fromPipe.MoveNext())
        {
            _fromPipe.Current.completed += _ => Advance();
            return;
        }

        _fromPipe.Dispose();
        TrySetResult();
    }
}
