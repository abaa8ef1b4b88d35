using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>
/// Each player's latest change with its answer. When a connection breaks before the answer arrives, the client sends the same
/// request again on the next one, and nothing in it says so. It gets the same answer then, and nothing is done twice.
/// </summary>
public sealed class Answers(StateFile file, GameClock clock)
{
    /// <summary>Whoever is asked whether to try again may take a while.</summary>
    private const int LifeSeconds = 600;

    /// <summary>A client repeats its request as soon as it has a new connection. What comes later is meant.</summary>
    private const int RepeatSeconds = 10;

    /// <summary>An answer so long before the connection's end has arrived.</summary>
    private const int ArrivalSeconds = 2;

    private static readonly CoreObjectManager _schemaless = new();

    private readonly HashSet<long> _heard = [];
    private readonly ArrayBufferWriter<byte> _buffer = new();

    /// <summary>Within the transaction that makes the change.</summary>
    /// <param name="connection">Tells a later request on the same connection, which is meant, from a repeated one.</param>
    public void Keep<TRequest, TAck>(long account, long connection, TRequest request, TAck ack)
    {
        _heard.Remove(account);
        file.Execute("REPLACE INTO Answers VALUES($0, $1, $2, $3, $4)", account, connection, clock.Now, HashOf(request), Write(ack).ToArray());
    }

    /// <summary>The answer that the client may have missed.</summary>
    /// <param name="age">Seconds between the connection's login and the request.</param>
    public bool TryFind<TRequest, TAck>(long account, long connection, long age, TRequest request, out TAck ack)
    {
        ack = default!;
        if (_heard.Contains(account) || age > RepeatSeconds)
            return false;
        if (file.Query("SELECT Ack FROM Answers WHERE Account = $0 AND Connection <> $1 AND Time >= $2 AND Request = $3",
            row => row.GetFieldValue<byte[]>(0), account, connection, clock.Now - LifeSeconds, HashOf(request)).SingleOrDefault() is not { } bytes)
            return false;
        WireCodec<TAck>.Read(new WireReader(_schemaless, bytes), out ack);
        // Heard on this connection now: whoever asks once more over it means it.
        file.Execute("UPDATE Answers SET Connection = $1, Time = $2 WHERE Account = $0", account, connection, clock.Now);
        return true;
    }

    /// <summary>A connection has ended. What was answered on it well before has arrived.</summary>
    /// <param name="age">Seconds between its login and its end.</param>
    /// <param name="sinceAnswer">Seconds between its latest change's answer and its end; null when it changed nothing.</param>
    public void End(long account, long age, long? sinceAnswer)
    {
        if (sinceAnswer > ArrivalSeconds || sinceAnswer == null && age > RepeatSeconds)
            _heard.Add(account);
    }

    /// <summary>The client has begun anew and repeats nothing.</summary>
    public void Forget(long account) => _heard.Add(account);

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
