/*
 * Checks that looking up a record by ID gives that very record, and an unknown ID the collection's
 * default.
 */
using Zentor.Game.App;

namespace Zentor.Game.Tests.Ui;

public sealed class ContentCollectionTests
{
    [Fact]
    public void Everything_finds_its_own_record_and_strangers_the_default()
    {
        using var game = new HeadlessGame();
        ZContentCollection content = ZContentManager.Assets;
        Assert.All(content.items, item => Assert.Same(item, content.GetItem(item.ID)));
        // The neighbours of the first and last IDs test a search just beyond both ends.
        long[] strangers = [0, content.items[0].ID - 1, content.items[^1].ID + 1, long.MaxValue];
        Assert.All(strangers, id => Assert.Same(content.DefaultItem, content.GetItem(id)));
        Assert.DoesNotContain(strangers, content.HasItem);
        Assert.Equal((21, true, false), (content.GetEquip(2, 1).ID, content.HasEquip(2, 1), content.HasEquip(99, 1)));
        // Having no records at all must also lead to the default.
        var empty = new ZContentCollection();
        Assert.Same(empty.DefaultItem, empty.GetItem(1));
    }
}
