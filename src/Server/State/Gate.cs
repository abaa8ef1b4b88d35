using Microsoft.Data.Sqlite;
using Zentor.Server.Lobby;

namespace Zentor.Server.State;

/// <summary>Lets one request at a time at the players: one file, one order of events.</summary>
public sealed class Gate(StateFile file, Players players, Sessions sessions)
{
    private readonly Lock _lock = new();

    /// <summary>Runs with no other request beside it. For what only reads, and for what calls <see cref="Change"/> itself.</summary>
    public T Alone<T>(Func<T> work)
    {
        lock (_lock)
        {
            players.Forget(account => sessions.Find(account) is null);
            return work();
        }
    }

    /// <summary>
    /// Runs changes in one transaction. When this returns they are in the file and go to the clients with the next answers. After
    /// an exception nothing has changed, neither in the file nor in memory.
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
            catch (Exception error)
            {
                try
                {
                    file.Rollback();
                }
                finally
                {
                    players.Undo();
                }

                if (error is SqliteException { SqliteErrorCode: 13 })
                    throw new DiskFullException(file.FilePath);
                throw;
            }

            players.Tell(); // only now: clients mustn't get changes that aren't in the file
            file.RenewCopy();
            return result;
        }
    }
}
