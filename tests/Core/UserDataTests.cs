/*
 * Checks two stores of keyed values. UserData reports changes through onDataChanged, and the rows
 * say when setting a key again counts as one. GameData converts what was stored to the type of the
 * fallback it is asked with; it is static, so its test clears it first.
 */
namespace Zentor.Core.Tests;

public sealed class UserDataTests
{
    public static TheoryData<object?, object?, int> Repeated => new()
    {
        { 5, 5, 2 },                             // a number is a new value each time
        { "text", "text", 1 },
        { new HashSet<int>(), null, 2 },         // its content may have changed
    };

    [Theory, MemberData(nameof(Repeated))]
    public void Setting_again_is_a_change_unless_it_is_the_same_object(object? first, object? second, int changes)
    {
        var data = new UserData();
        var heard = new List<(object? Old, object? New)>();
        data.onDataChanged = (_, old, now) => heard.Add((old, now));

        data.SetData("key", first);
        // A null second stands for the first object itself: the set is stored twice as one
        // reference and is still heard twice.
        data.SetData("key", second ?? first);

        Assert.Equal(changes, heard.Count);
        Assert.Null(heard[0].Old);
        Assert.Equal(first, heard[^1].New);
    }

    [Fact]
    public void Hand_over_store_reads_a_value_in_the_type_asked_for()
    {
        GameData.Clear();
        GameData.SetData("long", 7L);
        GameData.SetData("enum", DayOfWeek.Friday);
        GameData.SetData("nothing", null);
        GameData.SetData("once", true);
        GameData.SetData("big", long.MaxValue);

        Assert.Equal(7, GameData.GetData("long", -1));
        Assert.Equal(5L, GameData.GetData("enum", -1L));
        // A stored null reads as 0; the fallback of -1 is for a missing key.
        Assert.Equal(0, GameData.GetData("nothing", -1));
        Assert.Equal(-1, GameData.GetData("absent", -1));
        Assert.True(GameData.GetAndRemoveData("once", false));
        Assert.False(GameData.GetAndRemoveData("once", false));
        Assert.False(GameData.TryGetData("once", out bool _));
        Assert.Throws<OverflowException>(() => GameData.GetData("big", 0));
        // The conversion fails before the removal, so the value is still there afterwards.
        Assert.Throws<OverflowException>(() => GameData.GetAndRemoveData("big", 0));
        Assert.True(GameData.HasData("big"));
    }
}
