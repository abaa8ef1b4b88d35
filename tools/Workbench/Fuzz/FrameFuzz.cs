/*
 * Feeds damaged frames to the networking code: three in four are answers for both clients, the
 * rest requests for the codec. The constructor prepares one intact request and answer per call,
 * and Feed damages one of them each time. Frames, schemas and clients all depend on the store that
 * Begin sets up, so Begin runs before anything is written.
 */
using System.Buffers;
using Zentor.Networking;

namespace Zentor.Workbench.Fuzz;

/// <summary>Damaged answers to the clients and damaged requests to a server.</summary>
public sealed class FrameFuzz : IFuzzTarget
{
    private const int FramesForEachStore = 2_000;

    private readonly List<(ServiceCall Call, byte[] Request, byte[] Ack)> _frames = [];
    private readonly byte[] _schemas = CoreObjectFile.Build();
    private CoreObjectManager _store = null!;
    private ClientBase[] _clients = [];
    private int _fed;

    public FrameFuzz()
    {
        Begin();
        var random = new Random(1);
        // The bytes of an empty state, which is how Samples leaves every CoSync. Cutting that many
        // bytes off an answer's end makes room for a filled state, so CoSync must be the last
        // thing written in its message.
        byte[] nothing = Write(default(MultiCoreObjectSync));
        foreach (ServiceCall call in ServiceCall.All)
        {
            byte[] ack = Write(Samples.Of(call.Ack, random));
            if (call.Ack.GetProperty("CoSync") is not null)
                ack = [.. ack[..^nothing.Length], .. Write(State(random))];
            _frames.Add((call, Write(Samples.Of(call.Request, random)), ack));
        }
    }

    public void Feed(Random random)
    {
        // Begin anew from time to time: a store keeps all objects, and a client all answers without a call.
        if (++_fed % FramesForEachStore == 0)
            Begin();

        (ServiceCall call, byte[] request, byte[] ack) = _frames[random.Next(_frames.Count)];
        // 1, 2 and 3 choose an answer, 0 a request. Nothing is caught for answers: an exception
        // that a client lets through counts as an error.
        if (random.Next(4) > 0)
        {
            byte[] body = Damage.Do(ack, random);
            // Each client gets its own reader, so that both read the body from its first byte.
            foreach (ClientBase client in _clients)
                client.OnRawEventReceived(new RawEventData(call.AckID, new WireReader(_store, body)));
            return;
        }

        try
        {
            WireCodec.Of(call.Request).ReadValue(new WireReader(_store, Damage.Do(request, random)));
        }
        catch (Exception error) when (error is EndOfStreamException or FormatException)
        {
            // The server's dispatcher expects these exceptions for damaged requests.
        }
    }

    /// <summary>
    /// The frames outlive this: they stay readable because every new store loads the same schema
    /// bytes.
    /// </summary>
    private void Begin()
    {
        foreach (ClientBase client in _clients)
            client.Dispose();
        _store = new CoreObjectManager();
        _store.MigrateFactory<MigrateCoreObject>();
        _store.loadBinary(_schemas);
        var channel = new Channel("tcp://127.0.0.1:1", _store); // never connected
        _clients = [new ZentorClient(channel), new ZentorLoginClient(channel)];
    }

    /// <summary>
    /// One whole object of a random category with its reference lists filled, then a change to the
    /// same object with number, text and reference values, so that both ways of syncing are read.
    /// </summary>
    private MultiCoreObjectSync State(Random random)
    {
        CoreSchema[] schemas = [.. _store.Schemas];
        CoreObject whole = _store.createCoreObject(new CoreID(schemas[random.Next(schemas.Length)].Category, random.Next()));
        foreach (CoreSchemaElement field in _store.getSchema(whole.ID.Category)!.ElementsDesc.Values)
            if (field.Type == CoreValue.Type.CoreIDs)
                whole.setAttribute(field.Name, new CoreID[] { new(field.RefCategory, 1), new("Item", 2) });
        return new MultiCoreObjectSync(
            new() { [whole.ID] = whole },
            [new CoreObjectSync(whole.ID,
                [new("Coin", 1), new("Template", 2L), new("PlayerName", "Ace"), new("Leader", new CoreID[] { new("", 3) })])]);
    }

    private byte[] Write(object value)
    {
        var output = new ArrayBufferWriter<byte>();
        var writer = new WireWriter(_store);
        writer.Open(output);
        WireCodec.Of(value.GetType()).WriteValue(writer, value);
        // The writer is closed before the output is copied, so that the copy holds the finished
        // message.
        writer.Close();
        return output.WrittenSpan.ToArray();
    }
}
