using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>
/// Players' latest changes with their answers. When a connection breaks before an answer arrives, the client sends the same
/// request again on the next one, and nothing in it says so. It gets the same answer then, and nothing is done twice.
/// </summary>
/// <remarks>
/// Which answers have arrived only the client knows, and this game's own says so when it logs in again. For others it is guessed
/// from how long the connection went on after the answer, and only the latest change counts.
/// </remarks>
public sealed class Answers(StateFile file, GameClock clock)
{
    /// <summary>Whoever is asked whether to try again may take a while.</summary>
    private const int LifeSeconds = 600;

    /// <summary>A client repeats its request as soon as it has a new connection. What comes later is meant.</summary>
    private const int RepeatSeconds = 10;

    /// <summary>An answer so long before the connection's end has arrived, as far as anybody can guess.</summary>
    private const int ArrivalSeconds = 2;

    /// <summary>More changes than a client has under way.</summary>
    private const int Kept = 32;

    private static readonly CoreObjectManager _schemaless = new();

    /// <summary>By account: up to which row a client that doesn't count has heard.</summary>
    private readonly Dictionary<long, long> _heard = [];
    private readonly ArrayBufferWriter<byte> _buffer = new();

    /// <summary>Within the transaction that makes the change.</summary>
    public void Keep<TRequest, TAck>(Line line, TRequest request, TAck ack)
    {
        file.Execute("INSERT INTO Replies(Account, Client, Connection, Number, Time, Request, Ack) VALUES($0, $1, $2, $3, $4, $5, $6)",
            line.Account, line.Client, line.Connection, line.Answer, clock.Now, HashOf(request), Write(ack).ToArray());
        file.Execute("""
            DELETE FROM Replies WHERE Account = $0 AND (Time < $1 OR Client = $2 AND Id NOT IN
                (SELECT Id FROM Replies WHERE Account = $0 AND Client = $2 ORDER BY Id DESC LIMIT $3))
            """, line.Account, clock.Now - LifeSeconds, line.Client, line.Client == 0 ? 1 : Kept);
    }

    /// <summary>The answer that the client may have missed.</summary>
    /// <param name="age">Seconds between the connection's login and the request.</param>
    public bool TryFind<TRequest, TAck>(Line line, long age, TRequest request, out TAck ack)
    {
        ack = default!;
        if (age > RepeatSeconds)
            return false;
        long heard = line.Client == 0 ? _heard.GetValueOrDefault(line.Account) : 0;
        foreach ((long id, byte[] bytes) in file.Query(
            "SELECT Id, Ack FROM Replies WHERE Account = $0 AND Client = $1 AND Connection <> $2 AND Time >= $3 AND Request = $4 AND Id > $5 ORDER BY Id LIMIT 1",
            row => (row.GetInt64(0), row.GetFieldValue<byte[]>(1)), line.Account, line.Client, line.Connection, clock.Now - LifeSeconds, HashOf(request), heard))
        {
            WireCodec<TAck>.Read(new WireReader(_schemaless, bytes), out ack);
            // An answer of this connection now: whoever asks once more over it means it.
            file.Execute("UPDATE Replies SET Connection = $1, Number = $2, Time = $3 WHERE Id = $0", id, line.Connection, line.Answer, clock.Now);
            return true;
        }

        return false;
    }

    /// <summary>A client that counts logs in again: the first so many answers on its last connection have arrived, and no others.</summary>
    public void Hear(long account, long client, int answers)
    {
        file.Execute("DELETE FROM Replies WHERE Account = $0 AND Client = $1 AND Number <= $2", account, client, answers);
        file.Execute("UPDATE Replies SET Number = $2 WHERE Account = $0 AND Client = $1", account, client, int.MaxValue); // however many come on the next one
    }

    /// <summary>A connection has ended. What was answered on it well before has arrived.</summary>
    /// <param name="age">Seconds between its login and its end.</param>
    /// <param name="sinceAnswer">Seconds between its latest change's answer and its end; null when it changed nothing.</param>
    public void End(Line line, long age, long? sinceAnswer)
    {
        if (sinceAnswer > ArrivalSeconds || sinceAnswer == null && age > RepeatSeconds)
            Forget(line);
    }

    /// <summary>The client has begun anew and repeats nothing. One that counts has got another number then.</summary>
    public void Forget(Line line)
    {
        if (line.Client == 0 && file.Value("SELECT MAX(Id) FROM Replies WHERE Account = $0 AND Client = 0", line.Account) is long last)
            _heard[line.Account] = last;
    }

    private byte[] HashOf<TRequest>(TRequest request)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(typeof(TRequest).Name)); // many requests have the same content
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
