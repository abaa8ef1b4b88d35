/*
 * Checks the message records against the wire format in three ways: bytes spelt out by hand, the
 * list in fields.txt, and samples that are written, read and written again. WireCodec writes a
 * record's fields in order, with neither names nor tags between them, so the order and types of
 * the properties are the format. ServiceCall.All lists the calls whose messages are checked. The
 * remaining tests try the limits of counts and texts.
 */
using System.Reflection;

namespace Zentor.Networking.Tests;

public sealed class MessageTests
{
    private static readonly NetHeader _header = new(103, 0, "");
    private static readonly NetResult _result = new(RESULT.ERROR_WAIT_FOR_MORE, 0, "", 7);

    /// <summary>
    /// Numbers have their low byte first. A text has a length of two bytes, counted in UTF-8, so
    /// "é" is 0200 C3A9; an array has a count of four, so [1, 2, 3] is 03000000 010203. The header
    /// is therefore 6700 00000000 0000: 103, 0 and an empty text.
    /// </summary>
    public static TheoryData<object, string> KnownBytes => new()
    {
        { new NetPing(), "" },
        { new NetGetRCode(103, 0, "é"), "6700 00000000 0200 C3A9" },
        { new NetStageEnter(_header, 1001, EFleetType.EFleetType_FleetMain, 1), "6700000000000000 E903000000000000 00000000 01000000" },
        { new NetBindSocial(_header, "", "", "", 2), "6700000000000000 0000 0000 0000 02" },
        { new NetStageStatus(_header, [], 5), "6700000000000000 00000000 05000000" },
        { new NetApplyAccountTransfer(_header, [1, 2, 3], [], []), "6700000000000000 03000000 010203 00000000 00000000" },
        { new NetBarGiveSTU(_header, new CoreID("Item", 2), CoreID.Empty),
            "6700000000000000 0400 4974656D 0200000000000000 0000 0000000000000000" },
        { new NetPlayerChangeNameAck(_result, "A", default), "F5FFFFFF 00000000 0000 0700000000000000 0100 41 00000000 00000000" },
        { new NetReceiveMailAck(_result, 1, [new RecvMailContent(2, [new(new MailAttachment(CoreID.Empty, 3), [])])], default),
            "F5FFFFFF 00000000 0000 0700000000000000 0100000000000000 01000000 0200000000000000 01000000"
            + " 0000 0000000000000000 03000000 00000000 00000000 00000000" },
        { new PromotionInfo(1, 1.5, -1, 2), "0100000000000000 000000000000F83F FFFFFFFF 0200000000000000" },
    };

    [Theory, MemberData(nameof(KnownBytes))]
    public void Message_is_its_fields_in_order(object message, string bytes) =>
        Assert.Equal(bytes.Replace(" ", ""), Convert.ToHexString(Write(message)));

    /// <summary>
    /// Friends play together with different versions of the game. Neither would notice that a field has moved:
    /// it would take one number for another.
    /// </summary>
    [Fact]
    public void Other_versions_of_the_game_are_understood()
    {
        // What remains is in only one of the two: a line whose field has changed or gone, or a new
        // one that fields.txt lacks. A record used by several messages gives its line several
        // times, which counts once.
        HashSet<string> odd = [.. File.ReadLines(Path.Combine(AppContext.BaseDirectory, "fields.txt"))];
        odd.SymmetricExceptWith([
            .. ServiceCall.All.SelectMany(call => FieldsOf(call.Request).Concat(FieldsOf(call.Ack))),
            .. Stores.New().Schemas
                .SelectMany(schema => schema.ElementsDesc.Values.Select(field => $"{schema.Category}.{field.Name}: {field.Type}"))]);
        Assert.True(odd.Count == 0, $"""
            Other versions of the game write and read messages and the player's state as fields.txt has them, so none of its lines ever changes or
            goes. A message can't even get one more field at its end: what is new is a message of its own, or a field of the player's state, and
            adds its lines there. These differ:
            {string.Join('\n', odd.Order())}
            """);
    }

    /// <summary>A line for each record in a message, and one for the message.</summary>
    private static IEnumerable<string> FieldsOf(Type record)
    {
        // An array counts as its element type, and nested records come before the record that
        // holds them. A record that held itself, even in an array, would make this run without
        // end.
        PropertyInfo[] fields = WireCodec.FieldsOf(record);
        return fields.Select(field => field.PropertyType.GetElementType() ?? field.PropertyType).Where(IsRecord).SelectMany(FieldsOf)
            .Append($"{record.Name}({string.Join(", ", fields.Select(field => $"{field.PropertyType.Name} {field.Name}"))})");
    }

    /// <summary>
    /// CoreID and MultiCoreObjectSync get no line of their own and appear only as the type of a
    /// field.
    /// </summary>
    private static bool IsRecord(Type type) =>
        type.Namespace == typeof(NetHeader).Namespace && !type.IsEnum && type != typeof(CoreID) && type != typeof(MultiCoreObjectSync);

    [Fact]
    public void Every_message_belongs_to_one_call()
    {
        Assert.All(ServiceCall.All, call => Assert.Equal(call.RequestID + 1, call.AckID));
        string[] called = [.. ServiceCall.All
            .SelectMany(call => new[] { $"{call.RequestID} {call.Request.Name}", $"{call.AckID} {call.Ack.Name}" }).Order()];
        // Comparing sorted lists shows a message without a call as well as one that two calls use.
        string[] made = [.. typeof(NetPing).Assembly.GetTypes().Where(type => type.IsDefined(typeof(EventIdentifierAttribute), false))
            .Select(type => $"{EventIdentifierAttribute.Of(type)} {type.Name}").Order()];
        Assert.Equal(made, called);
        Assert.Distinct(called.Select(message => message.Split(' ')[0]));
    }

    [Fact]
    public void Every_message_reads_back_as_it_was_written_and_refuses_to_be_cut()
    {
        CoreObjectManager store = Stores.New();
        foreach (Type type in ServiceCall.All.SelectMany(call => new[] { call.Request, call.Ack }))
        {
            byte[] bytes = Write(Samples.Of(type, new Random(1)));
            byte[] again = Write(WireCodec.Of(type).ReadValue(new WireReader(store, bytes)));
            Assert.True(bytes.AsSpan().SequenceEqual(again), type.Name);

            // Each shorter length has to throw, so no byte at the end may go unread.
            for (int length = 0; length < bytes.Length; length++)
                Assert.ThrowsAny<Exception>(() => WireCodec.Of(type).ReadValue(new WireReader(store, bytes[..length])));
        }
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(2)]             // one more than there is room for
    [InlineData(int.MaxValue)]  // would take gigabytes
    public void Count_is_checked_against_the_bytes_that_are_there(int count)
    {
        // A reward is an id of at least ten bytes and a number of four. Two would need 28 bytes,
        // and there are 15.
        byte[] bytes = [.. BitConverter.GetBytes(count), .. new byte[15]]; // a reward takes 14
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<FormatException>(() => WireCodec<RewardItem>.ReadArray(new WireReader(new CoreObjectManager(), bytes)));
        // The count must be refused before an array of that size is made; the exception itself
        // takes some memory.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }

    [Fact]
    public void Text_fits_in_65535_bytes_or_fails()
    {
        // Each é takes two bytes, which makes 65,534. The "a" brings it to 65,535, the most that
        // two bytes can say; another é instead makes 65,536.
        string longest = new('é', 32_767);
        byte[] bytes = Stores.Write(new CoreObjectManager(), writer => writer.WriteString(longest + "a"));
        Assert.Equal(longest + "a", new WireReader(new CoreObjectManager(), bytes).ReadString());
        Assert.Throws<ArgumentException>(() => Stores.Write(new CoreObjectManager(), writer => writer.WriteString(longest + "é")));
        Assert.Throws<FormatException>(() => new WireReader(new CoreObjectManager(), [5, 0, 65, 65, 65]).ReadString());
    }

    [Fact]
    public void Chinese_texts_fit_wherever_they_stand()
    {
        // Texts of 0 to 19 characters, three bytes each in UTF-8, so they begin and end at many
        // different places in the buffer.
        string[] texts = [.. Enumerable.Range(0, 2000).Select(i => new string('信', i % 20))];
        var reader = new WireReader(new CoreObjectManager(),
            Stores.Write(new CoreObjectManager(), writer => Array.ForEach(texts, writer.WriteString)));
        Assert.All(texts, text => Assert.Equal(text, reader.ReadString()));
    }

    /// <summary>
    /// An empty array is written as a count of 0, but null is refused when the request is turned
    /// into bytes.
    /// </summary>
    [Fact]
    public void Request_without_an_array_is_not_sent() =>
        Assert.Throws<ArgumentNullException>(() => WireCodec<NetStageStatus>.Marshaller.AsStream(new NetStageStatus(_header, null!, 0)));

    private static byte[] Write(object message) =>
        Stores.Write(new CoreObjectManager(), writer => WireCodec.Of(message.GetType()).WriteValue(writer, message));
}
