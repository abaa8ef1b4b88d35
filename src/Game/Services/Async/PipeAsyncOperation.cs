namespace Zentor.Game.Services;

/// <summary>Runs operations one after another, each started when the one before is done. Errors are the steps' own business.</summary>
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
