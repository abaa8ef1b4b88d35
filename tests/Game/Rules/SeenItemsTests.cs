/*
 * Tests how ZUtility remembers which things of a list the player has seen. The record is a small
 * JSON file in a folder for each player, with a copy in memory that ResetCache drops. FindNewItems
 * starts the record at the first look, and UpdateItemRecord adds what was seen. Each test has its
 * own temporary folder and signs in before it asks, because the path depends on the account.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Rules;

public sealed class SeenItemsTests : IDisposable
{
    private const string Record = "PilotNew";

    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public SeenItemsTests()
    {
        Device.DataFolder = _folder;
        SignIn("4F2K9QXT");
    }

    /// <summary>
    /// This name hides System.IO.File within the class, which is why the tests write that one out
    /// in full.
    /// </summary>
    private string File => Path.Combine(_folder, "Cached", "4F2K9QXT", Record);

    public void Dispose()
    {
        ZClient.Account = null;
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void What_comes_after_the_first_look_is_new_until_it_was_seen()
    {
        Assert.False(IsNew(1001)); // the player hasn't opened the list yet
        Assert.Empty(FindNew());
        // The empty look before didn't start the record. This one does, and takes both things as
        // known, so neither is new.
        Assert.Empty(FindNew(1001, 1002));
        Assert.Equal("""{"1001":"1","1002":"1"}""", System.IO.File.ReadAllText(File));
        Assert.Equal([1003], FindNew(1001, 1003));
        Assert.Equal([1003], FindNew(1001, 1003)); // looking isn't seeing

        // 1003 is added, while 1001 is there already and isn't written twice.
        ZUtility.UpdateItemRecord<long>(Record, [1003, 1001], KeyOf);
        ZUtility.ResetCache(); // as a restart does
        Assert.Equal((false, true), (IsNew(1003), IsNew(1004)));
        Assert.Equal("""{"1001":"1","1002":"1","1003":"1"}""", System.IO.File.ReadAllText(File));

        System.IO.File.Delete(File);
        // Null starts an empty record. Unlike a missing one, it makes the next look report
        // everything as new.
        ZUtility.UpdateItemRecord<long>(Record, null, KeyOf);
        Assert.Equal([1001], FindNew(1001)); // in a new season everything is new
    }

    [Theory]
    [InlineData("{\"1001\":")] // cut off
    [InlineData("[]")]
    public void A_damaged_record_begins_anew(string text)
    {
        // This look creates the folder and the file that the next line overwrites with damaged
        // text.
        FindNew(1001);
        System.IO.File.WriteAllText(File, text);
        ZUtility.ResetCache();
        // A record that can't be read counts as missing, so this is a first look again.
        Assert.Empty(FindNew(1001, 1002));
        Assert.Equal([1003], FindNew(1003));
    }

    [Fact]
    public void Without_a_place_on_the_disk_it_is_remembered_until_the_end()
    {
        // A file with the folder's name keeps the folder from being made, so nothing can be saved
        // and only the copy in memory answers.
        System.IO.File.WriteAllText(Path.Combine(_folder, "Cached"), "in the way");
        Assert.Empty(FindNew(1001));
        Assert.Equal([1002], FindNew(1001, 1002));
    }

    [Theory]
    [InlineData("../../x", "Cached/x/PilotNew")] // never out of the folder
    [InlineData("", "Cached/PilotNew")]
    public void Each_player_has_records_of_their_own(string showID, string expected)
    {
        SignIn(showID);
        Assert.Equal(expected, ZUtility.GetCacheFileName(Record));
    }

    private static void SignIn(string showID) => ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), ShowID = showID };

    private static string KeyOf(long id) => id.ToString();

    private static List<long> FindNew(params long[] ids) => ZUtility.FindNewItems(Record, ids, KeyOf);

    private static bool IsNew(long id) => ZUtility.IsNewItem(Record, id, KeyOf);
}
