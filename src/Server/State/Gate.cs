namespace Zentor.Server.State;

/// <summary>Lets one request at a time at the players: one file, one order of events.</summary>
public sealed class Gate(StateFile file, Players players)
{
    private readonly Lock _lock = new();

    /// <summary>Runs with no other request beside it. For what only reads, and for what calls <see cref="Change"/> itself.</summary>
    public T Alone<T>(Func<T> work)
    {
        lock (_lock)
            return work();
    }

    /// <summary>
    /// All that is written meanwhile is there when this returns, and on its way to the clients. When it throws there is nothing of it,
    /// neither in the file nor in memory.
    /// </summary>
    public T Change<T>(Func<T> change)
    {
        lock (_lock)
        {
            T result;
            try
            {
                file.Begin();
                result = change();
                file.Commit();
            }
            catch
            {
                try
                {
                    file.Rollback();
                }
                finally
                {
                    players.Undo();
                }

                throw;
            }

            players.Tell(); // not before: what isn't in the file never happened
            return result;
        }
    }
}
