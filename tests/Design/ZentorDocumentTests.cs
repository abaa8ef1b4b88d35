using Google.Protobuf;
using Xunit;

namespace Zentor.Design.Tests;

public sealed class ZentorDocumentTests
{
    [Fact]
    public async Task A_damaged_document_leaves_the_one_before()
    {
        byte[] bytes = new AllDataSheet { StringTable = { [5] = new LocalizedString { EnUs = "five" } } }.ToByteArray();
        await ZentorDocument.LoadAsync(bytes);
        AllDataSheet before = ZentorDocument.Instance!;

        await Assert.ThrowsAsync<InvalidProtocolBufferException>(() => ZentorDocument.LoadAsync(bytes[..^2]));
        Assert.Same(before, ZentorDocument.Instance);

        await ZentorDocument.LoadAsync([]);
        Assert.Empty(ZentorDocument.Instance!.StringTable);
    }

    [Fact]
    public void Tables_are_found_by_their_exact_names()
    {
        var document = new AllDataSheet { Stages = { [1] = new Stage() } };
        IMessageTableCollection<long> tables = document;

        IReadOnlyDictionary<long, IMessage> stages = tables.GetTable("Stages")!;
        document.Stages.Add(2, new Stage());
        Assert.Equal(2, stages.Count);
        Assert.True(stages.TryGetValue(2, out IMessage? row) && row == document.Stages[2]);
        Assert.False(stages.TryGetValue(3, out _));

        foreach (string? name in new[] { null, "", "stages", "Achievements", "TileMapClasses", "TileMaps", "BattleConfigs" })
            Assert.Null(tables.GetTable(name));
        Assert.Equal(56, AllDataSheet.Descriptor.Fields.InDeclarationOrder().Count(sheet => tables.GetTable(sheet.Name) != null));
    }
}
