namespace Zentor.Server.State;

/// <summary>Lets one request at a time at the players: one file, one order of events.</summary>
public sealed class Gate(StateFile file)
{
    private readonly Lock _lock = new();

    public T Read<T>(Func<T> read)
    {
        lock (_lock)
            return read();
    }

    /// <summary>All that is written meanwhile is there when this returns, or nothing of it when it throws.</summary>
    public T Change<T>(Func<T> change)
    {
        lock (_lock)
        {
            file.Begin();
            try
            {
                T result = change();
                file.Commit();
                return result;
            }
            catch
            {
                file.Rollback();
                throw;
            }
        }
    }
}
