/*
 * Checks how a store loads its schemas, takes in blocks from the wire, tells listeners and records
 * changes. Most tests make an account with Known, whose listener writes to _heard, then send
 * blocks through Apply, which writes them to bytes and reads them back into _store. Whole and
 * Field build these blocks from a store of their own or from none, so _store learns of them only
 * by reading. The order in _heard therefore shows the order in which a block took effect.
 */
using System.Reflection;

namespace Zentor.Networking.Tests;

public sealed class StoreTests
{
    private readonly CoreObjectManager _store = Stores.New();
    private readonly List<string> _heard = [];

    [Fact]
    public void File_of_the_game_explains_every_view()
    {
        // An identity with a negative number yields a blank object without creating one first, so
        // this gets one view for each schema.
        CoreObject[] views = [.. _store.Schemas.Select(schema => _store.getCoreObject(new CoreID(schema.Category, -1))!)];
        // Compared as sets, this fails for a view without a schema as well as for a schema without
        // a view.
        Assert.Equal(typeof(Account).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(CoreObject))).ToHashSet(),
            views.Select(view => view.GetType()).ToHashSet());
        foreach (CoreObject view in views)
            foreach (PropertyInfo field in view.GetType()
                .GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
            {
                field.SetValue(view, field.GetValue(view)); // throws if the schema has no such field, or one of another type
            }

        Assert.Equal("AirplaneEntity", _store.getSchema("Account")!.getElement("AirplaneBackpack")!.RefCategory);

        // The blank object is one shared instance with zero, empty or false fields. A positive
        // number that nobody created gives null, and so does asking for the wrong type.
        var empty = Assert.IsType<Account>(_store.getCoreObject(new CoreID("Account", -5)));
        Assert.Equal((0, "", 0, false), (empty.Coin, empty.PlayerName, empty.WingmanBackpack!.Count, empty.LoginRewardReceived));
        Assert.Same(empty, _store.getCoreObject(new CoreID("Account", -5)));
        Assert.Null(_store.getCoreObject(new CoreID("Account", 5)));
        Assert.Null(_store.getCoreObject<Fleet>("Account", -5));
    }

    [Fact]
    public void Whole_object_keeps_the_instance_that_others_hold()
    {
        Account account = Known(5, coin: 100);

        // The whole account carries Stone as 0. It has to be applied before the single field, or
        // the 30 would be lost.
        Apply(Whole(5, coin: 120), Field(5, "Stone", 30));
        Apply(Whole(6, coin: 1));

        Assert.Same(account, _store.getCoreObject(new CoreID("Account", 5)));
        Assert.Equal((120, 30), (account.Coin, account.Stone));
        Assert.Equal(1, _store.getCoreObject<Account>("Account", 6)!.Coin);
        Assert.Equal(["=", "Stone=0"], _heard); // the whole object first
    }

    [Fact]
    public void A_tool_that_listens_gets_each_block_before_the_store_does()
    {
        Account known = Known(5, coin: 100);
        // OnSync is static, so blocks read for other stores reach it, too. The comparison with
        // _store leaves those out, and it is set back to null below so that later tests aren't
        // heard.
        MultiCoreObjectSync.OnSync = block =>
        {
            if (block.UpdateList!.Values.First() is Account told && told.Store == _store)
                _heard.Add($"{told.Coin} for {known.Coin}");
        };
        Apply(Whole(5, coin: 120));
        MultiCoreObjectSync.OnSync = null;
        Assert.Equal("120 for 100", _heard[0]);
    }

    [Fact]
    public void Of_two_entries_for_one_object_the_later_counts()
    {
        Account known = Known(5, coin: 1);
        // A block of one object is a count of four bytes, the entry, and four bytes for an empty
        // second list. Cutting off both ends leaves the bare entry. The block is put together by
        // hand because the dictionary in Apply takes an identity only once.
        byte[][] entries = [.. new[] { Whole(5, 2), Whole(6, 3), Whole(5, 4), Whole(6, 5) }.Select(block => Write(block)[4..^4])];
        byte[] both = [.. BitConverter.GetBytes(entries.Length), .. entries.SelectMany(entry => entry), 0, 0, 0, 0];

        // Account 6 is new in the first round and known in the second, and the later entry must
        // win in both. The listener on account 5 hears one call per block, not one per entry.
        for (int i = 1; i <= 2; i++)
        {
            MultiCoreObjectSync.Deserialize(new WireReader(_store, both));
            Assert.Equal((4, 5), (known.Coin, _store.getCoreObject<Account>("Account", 6)!.Coin));
            Assert.Equal(i, _heard.Count);
        }
    }

    [Fact]
    public void Object_learns_the_fields_that_a_later_file_brings()
    {
        byte[] file = CoreObjectFile.Build();
        byte[] older = [.. file];
        // The changed name is as long as the old one, so the lengths in the file still fit.
        older[older.AsSpan().IndexOf("Coin"u8)] = (byte)'X'; // knows "Xoin" in its place
        var store = new CoreObjectManager();
        store.MigrateFactory<MigrateCoreObject>();
        Assert.True(store.loadBinary(older));
        var account = (Account)store.getCoreObject(new CoreID("Account", -1))!;
        account.PlayerName = "Ace";

        Assert.True(store.loadBinary(file));
        account.Coin = 7;
        account.ShowID = "A1";

        // The second load adds Coin to an object that already exists and keeps its name. Xoin
        // still reads 0, so the 7 didn't land in its place.
        Assert.Equal(("Ace", 7, "A1", 0), (account.PlayerName, account.Coin, account.ShowID, account.getAttribute("Xoin").ToInt32()));
    }

    [Fact]
    public void Field_keeps_the_type_it_came_with_and_travels_on_in_its_own()
    {
        Account account = Known(5, coin: 100);

        // The values are 64 bits wide although the view reads Coin as an int. Account 77 is
        // unknown to the store and is passed over without an error.
        Apply(Field(5, "Coin", 250L), Field(5, "Coin", 250L), Field(77, "Coin", 1));

        Assert.Equal(["Coin=100", "Coin=250"], _heard); // also when the value is the same
        Assert.Equal(CoreValue.Type.Int64, account.getAttribute("Coin").type);

        // Written out as a whole object, the wide value must also be readable in a store that has
        // never seen it.
        CoreObjectManager other = Stores.New();
        byte[] bytes = Write(new MultiCoreObjectSync(new() { [account.ID] = account }, null));
        MultiCoreObjectSync.Deserialize(new WireReader(other, bytes));
        Assert.Equal(250, other.getCoreObject<Account>("Account", 5)!.Coin);
    }

    [Fact]
    public void Failing_listener_loses_nothing_of_an_answer()
    {
        Account account = Known(5, coin: 0);
        // This listener stands between the one from Known and the one below, so both the later
        // listener and the later field are put to the test.
        account.FieldChanged += (_, _, _) => throw new InvalidOperationException("a window that fails");
        account.FieldChanged += (_, name, _) => _heard.Add("after " + name);

        Apply(Field(5, "Coin", 1), Field(5, "Stone", 2));

        Assert.Equal((1, 2), (account.Coin, account.Stone));
        Assert.Equal(["Coin=0", "after Coin", "Stone=0", "after Stone"], _heard);
    }

    [Fact]
    public void Block_that_cannot_be_read_changes_nothing()
    {
        Account account = Known(5, coin: 100);
        byte[] good = Write(Whole(5, coin: 120));
        byte[] unknownField = [.. good];
        // Only the name is wrong and the lengths still fit, so reading gets as far as looking up
        // the field.
        unknownField[good.AsSpan().IndexOf("Coin"u8)] = (byte)'X';

        var error = Assert.Throws<FormatException>(() => MultiCoreObjectSync.Deserialize(new WireReader(_store, unknownField)));
        Assert.Equal("missing fileld:Xoin", error.Message);
        // Cut off at any length from 0 to one byte short, the block must fail before the store is
        // touched: Coin stays 100 and nobody is told.
        for (int length = 0; length < good.Length; length++)
            Assert.ThrowsAny<Exception>(() => MultiCoreObjectSync.Deserialize(new WireReader(_store, good[..length])));
        Assert.Equal(100, account.Coin);
        Assert.Empty(_heard);
    }

    [Fact]
    public void Identity_in_a_list_leaves_out_the_category_that_goes_without_saying()
    {
        Account account = Known(5, coin: 0);
        // The schema names AirplaneEntity as the category of this list, so the first identity can
        // go without it. The second is of another category and has to carry its own, or it would
        // come back as an aircraft.
        account.AirplaneBackpack = [new("AirplaneEntity", 1), new("Fleet", 2)];
        byte[] bytes = Write(new MultiCoreObjectSync(new() { [account.ID] = account }, null));

        Assert.Equal(-1, bytes.AsSpan().IndexOf("AirplaneEntity"u8));
        CoreObjectManager other = Stores.New();
        MultiCoreObjectSync.Deserialize(new WireReader(other, bytes));
        Assert.Equal(account.AirplaneBackpack, other.getCoreObject<Account>("Account", 5)!.AirplaneBackpack);
    }

    [Fact]
    public void Damaged_file_leaves_an_empty_store_that_can_load_again()
    {
        byte[] file = CoreObjectFile.Build();
        var store = new CoreObjectManager();
        // A file that can't be read gives false, not an exception, and the schemas that came
        // before the damage don't stay behind.
        Assert.False(store.loadBinary(file[..^1]));
        Assert.False(store.loadBinary([0xFF, 0xFF, 0xFF, 0x7F]));
        Assert.Empty(store.Schemas);
        Assert.Null(store.getCoreObject(new CoreID("Account", -1)));

        Assert.True(store.loadBinary(file));
        CoreObject made = store.getCoreObject(new CoreID("Account", -1))!;
        Assert.True(store.loadBinary(file)); // a restart loads it again
        Assert.Same(made, store.getCoreObject(new CoreID("Account", -1)));
    }

    /// <summary>
    /// Null and a list hold no number and read as 0. Text is parsed, and fails if it is no number,
    /// as the test below shows.
    /// </summary>
    public static TheoryData<CoreValue, int> Numbers => new()
    {
        { 2.5, 2 }, { 3.5, 4 }, // halves to the even neighbour
        { "12", 12 }, { true, 1 }, { 7u, 7 }, { 8L, 8 },
        { CoreValue.Null, 0 }, { CoreValue.From([new("Item", 9)]), 0 },
    };

    [Theory, MemberData(nameof(Numbers))]
    public void Value_reads_as_a_number(CoreValue value, int number) => Assert.Equal(number, value.ToInt32());

    [Fact]
    public void Value_that_is_no_such_number_fails()
    {
        // This is one more than an int can hold. It must fail, not wrap round to a negative
        // number.
        Assert.Throws<OverflowException>(() => ((CoreValue)2147483648L).ToInt32());
        Assert.Throws<FormatException>(() => ((CoreValue)"twelve").ToInt32());
    }

    [Fact]
    public void Server_answers_with_exactly_what_changed()
    {
        Account account = Known(5, coin: 100);
        CoreObjectManager client = Stores.New();
        MultiCoreObjectSync.Deserialize(new WireReader(client, Write(new MultiCoreObjectSync(new() { [account.ID] = account }, null))));
        // Recording begins after the client has the account, so Take brings only what follows.
        _store.Changes = new CoreChanges();

        account.Coin = 90;
        account.Coin = 80;
        ((ItemEntity)_store.createCoreObject(new CoreID("ItemEntity", 1))).Count = 3;
        MultiCoreObjectSync changes = _store.Changes.Take();

        // Two writes to Coin make one field with the last value, 80. The new item isn't in this
        // list because it travels as a whole object.
        Assert.Single(Assert.Single(changes.SyncList!).Fields);
        MultiCoreObjectSync.Deserialize(new WireReader(client, Write(changes)));
        Assert.Equal((80, 3),
            (client.getCoreObject<Account>("Account", 5)!.Coin, client.getCoreObject<ItemEntity>("ItemEntity", 1)!.Count));
        Assert.True(_store.Changes.IsEmpty);
    }

    /// <summary>
    /// The listener is added after the first block, so _heard is still empty when the account is
    /// handed out.
    /// </summary>
    private Account Known(long number, int coin)
    {
        Apply(Whole(number, coin));
        Account account = _store.getCoreObject<Account>("Account", number)!;
        account.FieldChanged += (_, name, old) => _heard.Add($"{name}={old}");
        return account;
    }

    /// <summary>
    /// The account is made in another store, so it is a different instance from the one that _store
    /// may hold.
    /// </summary>
    private static MultiCoreObjectSync Whole(long number, int coin)
    {
        var item = (Account)Stores.New().createCoreObject(new CoreID("Account", number));
        item.Coin = coin;
        return new MultiCoreObjectSync(new() { [item.ID] = item }, null);
    }

    private static MultiCoreObjectSync Field(long number, string name, CoreValue value) =>
        new(null, [new CoreObjectSync(new CoreID("Account", number), [KeyValuePair.Create(name, value)])]);

    /// <summary>As one block that came over the wire.</summary>
    private void Apply(params MultiCoreObjectSync[] parts) =>
        MultiCoreObjectSync.Deserialize(new WireReader(_store, Write(new MultiCoreObjectSync(
            parts.SelectMany(part => part.UpdateList ?? []).ToDictionary(),
            [.. parts.SelectMany(part => part.SyncList ?? [])]))));

    private static byte[] Write(MultiCoreObjectSync block) => Stores.Write(Stores.New(), writer => writer.Serialize(block));
}
