using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>
/// Remembers the players' latest changes with their answers. When a connection breaks
/// before an answer arrives, the client repeats the request on the next one, without saying
/// that it is a repetition. It then gets the same answer, and nothing is done twice.
/// </summary>
/// <remarks>
/// Which answers have arrived only the client knows, and this game's own says so when it logs in again. For others it is guessed
/// from how long the connection went on after the answer, and only the latest change counts.
/// </remarks>
public sealed class Answers(StateFile file, GameClock clock)
{
    /// <summary>
    /// Seconds for which an answer is kept: the player is asked whether to try again, and may only see that the next morning.
    /// </summary>
    private const int LifeSeconds = 86_400;

    /// <summary>
    /// The same for lists and take-offs, which are soon out of date and cost nothing to ask for anew, and for clients that don't count.
    /// </summary>
    private const int ShortLifeSeconds = 600;

    /// <summary>Seconds within which a client repeats a request after connecting. A later equal request is a new one.</summary>
    private const int RepeatSeconds = 10;

    /// <summary>An answer sent this many seconds before the connection's end is taken as arrived.</summary>
    private const int ArrivalSeconds = 2;

    /// <summary>More changes than a client has under way.</summary>
    private const int Kept = 32;

    /// <summary>
    /// Of all programs that play an account, together: far more than anybody starts in a day. One that called itself another each time
    /// would make all players wait longer and longer.
    /// </summary>
    private const int KeptOfAll = 1000;

    private static readonly CoreObjectManager _schemaless = new();

    /// <summary>By account: up to which row a client that doesn't count has heard.</summary>
    private readonly Dictionary<long, long> _heard = [];
    private readonly ArrayBufferWriter<byte> _buffer = new();

    /// <summary>Within the transaction that makes the change.</summary>
    public void Keep<TRequest, TAck>(Line line, TRequest request, TAck ack)
    {
        file.Execute("INSERT INTO Replies(Account, Client, Connection, Number, Time, Request, Ack) VALUES($0, $1, $2, $3, $4, $5, $6)",
            line.Account, line.Client, line.Connection, line.Answer, clock.Now, HashOf(request), Write(ack).ToArray());
        // The limits stand in the text: given as values, SQLite would plan the statement anew each time.
        file.Execute($"""
            DELETE FROM Replies WHERE Account = $0 AND (Time < $1 OR Client = $2 AND Id NOT IN
                (SELECT Id FROM Replies WHERE Account = $0 AND Client = $2 ORDER BY Id DESC LIMIT {(line.Client == 0 ? 1 : Kept)})
                OR Id <= (SELECT Id FROM Replies WHERE Account = $0 ORDER BY Id DESC LIMIT 1 OFFSET {KeptOfAll}))
            """, line.Account, clock.Now - LifeSeconds, line.Client);
    }

    /// <summary>The answer that the client may have missed.</summary>
    /// <param name="age">Seconds between the connection's login and the request.</param>
    public bool TryFind<TRequest, TAck>(Line line, long age, TRequest request, out TAck ack)
    {
        ack = default!;
        if (age > RepeatSeconds)
            return false;
        long heard = line.Client == 0 ? _heard.GetValueOrDefault(line.Account) : 0;
        int life = line.Client == 0
            || request is NetGetShops or NetDispatchMission or NetPVPInfo or NetLeaderboardGet or NetStageEnter or NetPVPStageEnter
            ? ShortLifeSeconds
            : LifeSeconds;
        foreach ((long id, byte[] bytes) in file.Query(
            "SELECT Id, Ack FROM Replies WHERE Account = $0 AND Client = $1 AND Connection <> $2 AND Time >= $3 AND Request = $4 AND Id > $5 ORDER BY Id LIMIT 1",
            row => (row.GetInt64(0), row.GetFieldValue<byte[]>(1)), line.Account,
            line.Client, line.Connection, clock.Now - life, HashOf(request), heard))
        {
            WireCodec<TAck>.Read(new WireReader(_schemaless, bytes), out ack);
            // Move the answer to this connection: if the request comes again on it, that is a new one.
            file.Execute("UPDATE Replies SET Connection = $1, Number = $2, Time = $3 WHERE Id = $0",
                id, line.Connection, line.Answer, clock.Now);
            return true;
        }

        return false;
    }

    /// <summary>
    /// The client has logged in again and says how many answers arrived on its
    /// last connection. Forgets those; the others may be asked for again.
    /// </summary>
    public void Hear(long account, long client, int answers)
    {
        file.Execute("DELETE FROM Replies WHERE Account = $0 AND Client = $1 AND Number <= $2", account, client, answers);
        // The next connection counts from 1 again. With the highest number the others outlast that count.
        file.Execute("UPDATE Replies SET Number = $2 WHERE Account = $0 AND Client = $1", account, client, int.MaxValue);
    }

    /// <summary>A connection has ended. Forgets the answers that were sent well before, since they have arrived.</summary>
    /// <param name="age">Seconds between its login and its end.</param>
    /// <param name="sinceAnswer">Seconds between its latest change's answer and its end; null when it changed nothing.</param>
    public void End(Line line, long age, long? sinceAnswer)
    {
        if (sinceAnswer > ArrivalSeconds || sinceAnswer == null && age > RepeatSeconds)
            Forget(line);
    }

    /// <summary>
    /// Forgets a client's answers when it starts anew, as it won't repeat requests. Clients that count have a new number then, so
    /// theirs needn't be forgotten.
    /// </summary>
    public void Forget(Line line)
    {
        if (line.Client == 0 && file.Value("SELECT MAX(Id) FROM Replies WHERE Account = $0 AND Client = 0", line.Account) is long last)
            _heard[line.Account] = last;
    }

    private byte[] HashOf<TRequest>(TRequest request)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(typeof(TRequest).Name)); // requests of different types may have the same content
        hash.AppendData(Write(request));
        return hash.GetHashAndReset();
    }

    private ReadOnlySpan<byte> Write<T>(T message)
    {
        _buffer.ResetWrittenCount();
        var writer = new WireWriter(_schemaless);
        writer.Open(_buffer);
        WireCodec<T>.Write(writer, message);
        writer.Close();
        return _buffer.WrittenSpan;
    }
}
