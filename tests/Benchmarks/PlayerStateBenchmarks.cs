/*
 * Compares the generic wire codec with hand-written span code on the same answer, in both
 * directions. Setup fills a server store and a plain array with equal pilots, encodes the answer
 * once into _bytes, and refuses to go on unless the hand-written encoder yields identical bytes
 * and the hand-written decoder reads them back. Both decoders work from _bytes, and both encoders
 * reuse their buffers. A change to the wire format or to the entity's properties therefore has to
 * be repeated in EncodeByHand and DecodeByHand, field by field.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Text;
using BenchmarkDotNet.Attributes;
using Zentor.Networking;

namespace Zentor.Benchmarks;

/// <summary>
/// A full answer with player state (60 KB) against span code written by hand for exactly these bytes. Ours may take twice
/// as long.
/// </summary>
[MemoryDiagnoser]
public class PlayerStateBenchmarks
{
    private const int Pilots = 460;

    /// <summary>
    /// Room for 131,072 bytes. The answer takes 70,414: 153 for each of 460 pilots and 34 around
    /// them. It has to fit into _target, which can't grow.
    /// </summary>
    private readonly ArrayBufferWriter<byte> _output = new(1 << 17);
    private readonly byte[] _target = new byte[1 << 17];
    private readonly Dictionary<long, Pilot> _found = [];
    private readonly Pilot[] _plain = new Pilot[Pilots];
    private CoreObjectManager _server = null!;
    private CoreObjectManager _client = null!;
    private WireWriter _writer = null!;
    private WireReader _reader = null!;
    private NetGetPlayerInfoAck _ack;
    private byte[] _bytes = [];

    [GlobalSetup]
    public void Setup()
    {
        _server = NewStore();
        _client = NewStore();
        _writer = new WireWriter(_server);
        _reader = new WireReader(_client);
        var objects = new Dictionary<CoreID, CoreObject>();
        for (int i = 0; i < Pilots; i++)
        {
            var pilot = (WingmanEntity)_server.createCoreObject(new CoreID(WingmanEntity.Category, i + 1));
            pilot.Lv = i;
            pilot.Star = i % 6;
            pilot.Template = 30_000_000 + i;
            // Added in the order of _plain, as the comparison below needs the pilots in the same
            // sequence.
            objects.Add(pilot.ID, pilot);
            _plain[i] = new Pilot { ID = i + 1, Lv = i, Star = i % 6, Template = 30_000_000 + i };
        }

        _ack = new NetGetPlayerInfoAck(new NetResult(RESULT.SUCCEED, 0, "", 1), 1, new MultiCoreObjectSync(objects, null));
        // Fills _output, from which _bytes is copied; DecodeByHand below needs _bytes in turn.
        Encode();
        _bytes = _output.WrittenSpan.ToArray();
        // The last pilot has ID 460 and level 459, because IDs start at 1 and levels at 0.
        if (!_bytes.AsSpan().SequenceEqual(_target.AsSpan(0, EncodeByHand()))
            || DecodeByHand() != Pilots || _found[Pilots].Lv != Pilots - 1)
        {
            throw new InvalidOperationException("the two ways don't agree");
        }

        Console.WriteLine($"// {_bytes.Length} bytes");
    }

    [Benchmark]
    public int Encode()
    {
        // Starts again at the front of the same buffer; otherwise each call would append and the
        // buffer would grow.
        _output.ResetWrittenCount();
        _writer.Open(_output);
        WireCodec<NetGetPlayerInfoAck>.Write(_writer, _ack);
        _writer.Close();
        return _output.WrittenCount;
    }

    [Benchmark]
    public int EncodeByHand()
    {
        var to = new SpanWriter(_target);
        // The result comes first, as code 0, a zero, an empty text and 1; then the account number
        // 1 and the count of pilots.
        to.Int32(0);
        to.Int32(0);
        to.Text("");
        to.Int64(1);
        to.Int64(1);
        to.Int32(_plain.Length);
        foreach (Pilot pilot in _plain)
        {
            to.Byte(0);
            to.Text("WingmanEntity"u8);
            to.Int64(pilot.ID);
            to.Int64(pilot.BaseID);
            // Ten properties follow, each as name and value, in ordinal order of the names:
            // capitals sort before small letters, so SLv2 precedes Serial.
            to.Int32(10);
            to.Text("Exp"u8);
            to.Int32(pilot.Exp);
            to.Text("GiftCount"u8);
            to.Int32(pilot.GiftCount);
            to.Text("Lv"u8);
            to.Int32(pilot.Lv);
            to.Text("SExp"u8);
            to.Int32(pilot.SExp);
            to.Text("SLv1"u8);
            to.Int32(pilot.SLv1);
            to.Text("SLv2"u8);
            to.Int32(pilot.SLv2);
            to.Text("Serial"u8);
            to.Int32(pilot.Serial);
            to.Text("ShotCount"u8);
            to.Int32(pilot.ShotCount);
            to.Text("Star"u8);
            to.Int32(pilot.Star);
            to.Text("Template"u8);
            to.Int64(pilot.Template);
        }

        // A count of zero stands for the second part of the sync, which is null here.
        to.Int32(0);
        return to.Position;
    }

    /// <summary>Into a store that knows the pilots already, as after a reconnect.</summary>
    [Benchmark]
    public long Decode()
    {
        _reader.Open(_bytes, 0, _bytes.Length);
        WireCodec<NetGetPlayerInfoAck>.Read(_reader, out NetGetPlayerInfoAck ack);
        return ack.AccId;
    }

    /// <summary>Reads the answer into a map of plain objects that exists already: the least work possible, for comparison.</summary>
    [Benchmark]
    public int DecodeByHand()
    {
        var from = new SpanReader(_bytes);
        from.Int32();
        from.Int32();
        from.Text();
        from.Int64();
        from.Int64();
        for (int left = from.Int32(); left > 0; left--)
        {
            from.Byte();
            from.Expect("WingmanEntity"u8);
            // The initialisers run in the order written, which must stay that of the bytes: ID,
            // then BaseID.
            var pilot = new Pilot { ID = from.Int64(), BaseID = from.Int64() };
            from.Int32();
            from.Expect("Exp"u8);
            pilot.Exp = from.Int32();
            from.Expect("GiftCount"u8);
            pilot.GiftCount = from.Int32();
            from.Expect("Lv"u8);
            pilot.Lv = from.Int32();
            from.Expect("SExp"u8);
            pilot.SExp = from.Int32();
            from.Expect("SLv1"u8);
            pilot.SLv1 = from.Int32();
            from.Expect("SLv2"u8);
            pilot.SLv2 = from.Int32();
            from.Expect("Serial"u8);
            pilot.Serial = from.Int32();
            from.Expect("ShotCount"u8);
            pilot.ShotCount = from.Int32();
            from.Expect("Star"u8);
            pilot.Star = from.Int32();
            from.Expect("Template"u8);
            pilot.Template = from.Int64();
            // Replaces the entry from the previous call, so the map and the returned count stay at
            // 460.
            _found[pilot.ID] = pilot;
        }

        return _found.Count;
    }

    /// <summary>
    /// Server and client each get a store of their own, so decoding can't simply find the objects
    /// that were encoded.
    /// </summary>
    private static CoreObjectManager NewStore()
    {
        var store = new CoreObjectManager();
        store.MigrateFactory<MigrateCoreObject>();
        store.loadBinary(CoreObjectFile.Build());
        return store;
    }

    public sealed class Pilot
    {
        public long ID, BaseID, Template;
        public int Exp, GiftCount, Lv, SExp, SLv1, SLv2, Serial, ShotCount, Star;
    }

    /// <summary>
    /// Advances Position with each write. It is a struct, so a copy passed by value would leave the
    /// caller's position behind.
    /// </summary>
    private ref struct SpanWriter(Span<byte> target)
    {
        private readonly Span<byte> _target = target;

        public int Position;

        public void Byte(byte value) => _target[Position++] = value;

        public void Int32(int value)
        {
            BinaryPrimitives.WriteInt32LittleEndian(_target[Position..], value);
            Position += sizeof(int);
        }

        public void Int64(long value)
        {
            BinaryPrimitives.WriteInt64LittleEndian(_target[Position..], value);
            Position += sizeof(long);
        }

        public void Text(string value) => Text(Encoding.UTF8.GetBytes(value));

        /// <summary>
        /// Writes the length in bytes as two little-endian bytes, then the text: "Lv" becomes 2, 0,
        /// 76, 118. The prefix can express up to 65,535 bytes.
        /// </summary>
        public void Text(ReadOnlySpan<byte> value)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(_target[Position..], (ushort)value.Length);
            value.CopyTo(_target[(Position + sizeof(ushort))..]);
            Position += sizeof(ushort) + value.Length;
        }
    }

    private ref struct SpanReader(ReadOnlySpan<byte> source)
    {
        private ReadOnlySpan<byte> _source = source;

        public byte Byte() => Take(1)[0];

        public int Int32() => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));

        public long Int64() => BinaryPrimitives.ReadInt64LittleEndian(Take(sizeof(long)));

        /// <summary>
        /// The inner Take runs first and moves past the prefix, so the outer one starts at the
        /// text.
        /// </summary>
        public ReadOnlySpan<byte> Text() => Take(BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort))));

        public void Expect(ReadOnlySpan<byte> name)
        {
            if (!Text().SequenceEqual(name))
                throw new FormatException();
        }

        /// <summary>
        /// Cuts count bytes off the front without copying them; _source keeps the rest. Asking for
        /// more than is left throws.
        /// </summary>
        private ReadOnlySpan<byte> Take(int count)
        {
            ReadOnlySpan<byte> taken = _source[..count];
            _source = _source[count..];
            return taken;
        }
    }
}
