namespace Zentor.Networking;

/// <summary>Answers of one type, one after the other.</summary>
public interface IAsyncStreamReader<out T>
{
    /// <summary>The answer of the last step that ended with true.</summary>
    T Current { get; }

    /// <summary>Waits for the next answer. The answers themselves tell which is the last.</summary>
    Task<bool> MoveNextAsync();
}
