/*
 * Checks the document as protobuf data and the static ZentorDocument that holds the loaded one.
 * Bytes of another writer must survive reading and writing, equal bytes must give the same
 * document, and a failed load must leave the current one in place. Further tests cover the hour at
 * which days begin, which can be overridden for this machine, and the lookup of sheets by name.
 */
using Google.Protobuf;

namespace Zentor.Design.Tests;

public sealed class ZentorDocumentTests
{
    /// <summary>
    /// Written by protoc --encode: members set to their defaults, present but empty messages, text keys, packed lists, negative numbers.
    /// </summary>
    private const string WrittenByProtoc =
        "CjEIy9CKExIqGAQoAzIFrNCKEwC6BhwKEQgBEAEZAAAAAAAA4D8iAmVmEQAAAAAAAPQ/GhEI+f//////////ARIEKAEwASoGCAESAjgAMiihAbgehetRuK4/"
        + "2gIA4gwHCIKOzhwQA+IMBwiBjs4cEAGKDQQImOoMUhMIBBIPCgPYBgASA7AGARIDiAcAmgEQCgNzZWESCQiAgMABEIGABMoBFQisjQYSDwoDVGVhEgPojLYa"
        + "A+iMtuIDCAiBl+OLAxIA+gs8CgNzZWESNQolCh0IhbuwIaoGFQoPCJqz8v///////wEQgIBIGL/IDBIEZ3VucxIMCQAAAAAAAClAuAYAggwRCgdkZWZhdWx0"
        + "EgYKBGR1c2s=";

    /// <summary>
    /// Equal bytes ask for more than equal values: the order of the members, the packing of lists
    /// and defaults that were written out must survive too.
    /// </summary>
    [Fact]
    public void A_document_of_another_writer_is_written_back_byte_for_byte()
    {
        byte[] bytes = Convert.FromBase64String(WrittenByProtoc);

        AllDataSheet document = AllDataSheet.Parser.ParseFrom(bytes);

        Assert.Equal(EffectTarget.TargetTypeOneofCase.ETSelf, document.EffectTargets[1].TargetTypeCase);
        Assert.Equal("茶", document.StringTable[100012].ZhTw);
        Assert.Equal(bytes, document.ToByteArray());
    }

    [Fact]
    public async Task A_document_is_read_once_and_a_damaged_one_leaves_the_one_before()
    {
        byte[] bytes = new AllDataSheet { StringTable = { [5] = new LocalizedString { EnUs = "five" } } }.ToByteArray();
        await ZentorDocument.LoadAsync(bytes);
        AllDataSheet before = ZentorDocument.Instance!;
        // The bytes are copied into a new array, so the document is recognized by its content and
        // not by the array.
        Assert.Same(before, ZentorDocument.Read([.. bytes]));

        // Without its last two bytes the message ends inside a field, which the parser refuses.
        await Assert.ThrowsAsync<InvalidProtocolBufferException>(() => ZentorDocument.LoadAsync(bytes[..^2]));
        Assert.Same(before, ZentorDocument.Instance);

        // Zero bytes are a valid protobuf message with nothing set, so this load succeeds and
        // replaces the document.
        await ZentorDocument.LoadAsync([]);
        Assert.Empty(ZentorDocument.Instance!.StringTable);
    }

    [Fact]
    public void Days_begin_when_this_machine_wants_in_documents_of_before_and_after()
    {
        AllDataSheet before = Read(1);
        try
        {
            ZentorDocument.BeginDaysAt(2);
            // The override reaches a document that was read earlier as well as the next one that
            // is read.
            Assert.Equal(2, before.GameConfigs.TimeZone);
            Assert.Equal(2, Read(2).GameConfigs.TimeZone);
        }
        finally
        {
            // The override is static and would reach other tests if it stayed. With null,
            // documents keep their own hour again, here 20.
            ZentorDocument.BeginDaysAt(null);
        }

        Assert.Equal(20, Read(3).GameConfigs.TimeZone);

        // The number goes into SecondStone to make the bytes differ; equal bytes would give back
        // the document that was read before.
        static AllDataSheet Read(int number) =>
            ZentorDocument.Read(new AllDataSheet { GameConfigs = new GameConfig { TimeZone = 20, SecondStone = number } }.ToByteArray());
    }

    [Fact]
    public void Tables_are_found_by_their_exact_names()
    {
        var document = new AllDataSheet { Stages = { [1] = new Stage() } };
        IMessageTableCollection<long> tables = document;

        IReadOnlyDictionary<long, IMessage> stages = tables.GetTable("Stages")!;
        // Added after the table was fetched, yet seen through it: the table is a view of the
        // sheet, not a copy.
        document.Stages.Add(2, new Stage());
        Assert.Equal(2, stages.Count);
        Assert.True(stages.TryGetValue(2, out IMessage? row) && row == document.Stages[2]);
        Assert.False(stages.TryGetValue(3, out _));

        // TileMaps has text keys and BattleConfigs is a single message, so neither can be a table
        // with long keys, although both are sheets.
        foreach (string? name in new[] { null, "", "stages", "Achievements", "TileMapClasses", "TileMaps", "BattleConfigs" })
            Assert.Null(tables.GetTable(name));
        // Counts the sheets that can be had as tables by long key; the number changes when such a
        // sheet is added or removed.
        Assert.Equal(56, AllDataSheet.Descriptor.Fields.InDeclarationOrder().Count(sheet => tables.GetTable(sheet.Name) != null));
    }
}
