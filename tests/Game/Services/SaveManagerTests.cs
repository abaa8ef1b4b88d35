/*
 * Checks SaveManager's typed getters and setters, and the Preferences store behind them, on a real
 * file in a temporary folder. The constructor points the static SaveManager.Store to that file.
 * Tests then write through SaveManager, and Restart flushes and builds a new store on the same
 * path, so that later reads come from disk. Several tests damage, delete or replace the file
 * between two stores and then look at what was rescued and at the errors in _world. As the store
 * is static, Dispose has to put another one in its place after each test.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Zentor.Game.Tests;

public sealed class SaveManagerTests : IDisposable
{
    /// <summary>Can be opened, but fails to be read as a file on a broken disk does.</summary>
    private const string Unreadable = "/proc/self/mem";

    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no test finds another one's file.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private readonly World _world = new();

    public SaveManagerTests() => SaveManager.Store = new Preferences(PreferencesFile);

    /// <summary>
    /// The folder "data" isn't created in advance: the first save has to make it, and
    /// A_full_disk_costs_nothing_but_time can put a file in its place.
    /// </summary>
    private string PreferencesFile => Path.Combine(_folder, "data", "preferences");

    public void Dispose()
    {
        _world.Dispose();
        // Replaced before the folder goes, so that SaveManager no longer points to a file in a
        // deleted folder.
        SaveManager.Store = new Preferences();
        Directory.Delete(_folder, recursive: true);
    }

    private void Restart()
    {
        // The next store knows only what is on disk, so changes still in memory must be written
        // first.
        SaveManager.Flush();
        SaveManager.Store = new Preferences(PreferencesFile);
    }

    /// <summary>Services read ahead on other threads while the game starts.</summary>
    [Fact]
    public void Several_threads_use_the_values_at_once()
    {
        // The thread number is part of each key, so the threads share the store but no key: 8
        // times 2000 keys, the last of them "7.1999".
        Parallel.For(0, 8, thread =>
        {
            for (int i = 0; i < 2000; i++)
            {
                SaveManager.SetInt($"{thread}.{i}", i);
                Assert.Equal(i, SaveManager.GetInt($"{thread}.{i}"));
            }
        });
        Restart();
        Assert.Equal(1999, SaveManager.GetInt("7.1999"));
    }

    [Fact]
    public void All_kinds_survive_a_restart()
    {
        var colour = new Colour(0.1f, 0.25f, 0.5f, 0);
        SaveManager.SetInt("int", -7);
        SaveManager.SetFloat("float", float.NaN);
        SaveManager.SetBool("bool", true);
        SaveManager.SetUInt("uint", uint.MaxValue);
        SaveManager.SetUInt64("ulong", ulong.MaxValue);
        SaveManager.SetInt64("long", long.MinValue);
        // Quotes, a line break, a backslash and letters beyond ASCII would break a text file that
        // doesn't escape or encode them.
        SaveManager.SetString("text", "\"郵便\"\n\\");
        SaveManager.SetColor("colour", colour);
        SaveManager.SetVector3("vector", new Vector3(1, -2, 3e30f));
        SaveManager.SetString("gone", "");
        SaveManager.DeleteKey("gone");
        Restart();
        Assert.Equal(-7, SaveManager.GetInt("int"));
        // Assert.Equal takes NaN as equal to NaN, which the operator == doesn't.
        Assert.Equal(float.NaN, SaveManager.GetFloat("float"));
        // A bool is kept as an integer, so true can be read back as 1.
        Assert.Equal((true, 1), (SaveManager.GetBool("bool"), SaveManager.GetInt("bool")));
        Assert.Equal((uint.MaxValue, ulong.MaxValue, long.MinValue),
            (SaveManager.GetUInt("uint"), SaveManager.GetUInt64("ulong"), SaveManager.GetInt64("long")));
        Assert.Equal("\"郵便\"\n\\", SaveManager.GetString("text"));
        Assert.Equal(colour, SaveManager.GetColor("colour"));
        Assert.Equal(new Vector3(1, -2, 3e30f), SaveManager.GetVector3("vector"));
        // A colour isn't kept under its bare key, so HasKey denies it although GetColor has just
        // found it.
        Assert.False(SaveManager.HasKey("gone") || SaveManager.HasKey("colour"));
    }

    [Fact]
    public void A_generators_state_is_written_whole()
    {
        // The cast keeps the low eight bits: i = 37 gives 259 and so 3. As 7 is odd, no two of the
        // 232 bytes are equal, and a lost or swapped one shows.
        byte[] state = [.. Enumerable.Range(0, 232).Select(i => (byte)(i * 7))];
        using var copy = new MemoryStream();
        Battle.SerializeExtensions.WriteRandom(new BinaryWriter(copy),
            Battle.SerializeExtensions.ReadRandom(new BinaryReader(new MemoryStream(state))));
        Assert.Equal(state, copy.ToArray());
    }

    [Fact]
    public void Odd_values_read_as_agreed()
    {
        SaveManager.SetInt("two", 2);
        SaveManager.SetString("word", "abc");
        Assert.False(SaveManager.GetBool("two", true)); // true is exactly 1
        Assert.Equal(0, SaveManager.GetInt64("word", 9)); // a default stands for an absent key only
        Assert.Equal(7ul, SaveManager.GetUInt64("absent", 7));
        Assert.Equal(Colour.White, SaveManager.GetColor("absent"));
    }

    [Fact]
    public void The_file_is_written_only_after_a_change_and_for_its_owner_only()
    {
        SaveManager.SetInt("a", 1);
        SaveManager.Flush();
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(PreferencesFile));
        // With the file gone, its return or absence tells whether a later Flush has written.
        File.Delete(PreferencesFile);
        SaveManager.Flush();
        Assert.False(File.Exists(PreferencesFile));
        // Deleting a key counts as a change even if the key was absent, so the next Flush writes.
        SaveManager.DeleteKey("absent");
        SaveManager.Flush();
        Assert.True(File.Exists(PreferencesFile));
    }

    [Theory]
    [InlineData("")] // an empty file, as a power cut leaves it
    [InlineData("{\"Format\": \"zentor preferences 1\", \"Integers\": {\"a\": 1}")]
    [InlineData("{\"Format\": \"zentor preferences 2\", \"Integers\": {}, \"Floats\": {}, \"Texts\": {}}")]
    [InlineData("[1, 2]")]
    public void A_file_that_cannot_be_read_is_kept(string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(PreferencesFile)!);
        // The second round shows that a new damaged file gets the next number and doesn't
        // overwrite the one kept before.
        foreach (int number in new[] { 1, 2 })
        {
            File.WriteAllText(PreferencesFile, content);
            SaveManager.Store = new Preferences(PreferencesFile);
            // Flush writes only after a change, so one is needed for the save that follows the
            // damage.
            SaveManager.SetInt("a", number);
            SaveManager.Flush();
            Assert.Equal(content, File.ReadAllText($"{PreferencesFile}.damaged-{number}"));
        }

        Restart();
        Assert.Equal(2, SaveManager.GetInt("a"));
        // One error for each damaged file; the restart after them finds a good file and adds none.
        Assert.Equal(2, _world.Errors.Count);
    }

    [Theory]
    [InlineData("")]
    [InlineData(null)] // a save broke off between its two steps
    [InlineData(Unreadable)]
    public void The_save_before_takes_the_place_of_a_lost_one(string? content)
    {
        // The second save leaves the first one behind as the copy. "sign-in" is in both, so it
        // must come back from the copy when the newer file is lost.
        SaveManager.SetString("sign-in", "code");
        SaveManager.Flush();
        SaveManager.SetInt("volume", 5);
        SaveManager.Flush();
        File.Delete(PreferencesFile);
        if (content == Unreadable)
            File.CreateSymbolicLink(PreferencesFile, Unreadable);
        else if (content != null)
            File.WriteAllText(PreferencesFile, content);
        SaveManager.Store = new Preferences(PreferencesFile);
        Assert.Equal("code", SaveManager.GetString("sign-in"));
        // A missing file isn't reported as damage, so Damage is null there; a file that is there
        // but useless is reported as mended.
        Assert.Equal(content == null ? null : true, SaveManager.Store.Damage?.IsMended);
        // The copy holds the same values as the file, so it must be closed to other users as well.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(PreferencesFile + ".copy"));
    }

    [Fact]
    public void Two_programs_keep_what_the_other_one_has_added()
    {
        SaveManager.SetString("old", "value");
        SaveManager.Flush();
        var other = new Preferences(PreferencesFile);
        other.Set("other's sign-in", "code");
        other.Delete("old");
        other.Save();
        SaveManager.SetString("own sign-in", "code");
        SaveManager.Flush();
        // The key is in the file by now, and merging with the file must not bring it back.
        SaveManager.DeleteKey("own sign-in");
        Restart();
        // Only additions are taken over from the other program. "old" is still in this store's
        // memory, so its next save writes it again although the other one had deleted it.
        Assert.Equal(["old", "other's sign-in"], SaveManager.Store.Keys.Order());
    }

    [Fact]
    public void A_full_disk_costs_nothing_but_time()
    {
        // A file with the folder's name keeps the folder from being created, so the save fails as
        // it would on a full disk.
        File.WriteAllText(Path.Combine(_folder, "data"), "in the way of the folder");
        SaveManager.SetInt("a", 1);
        SaveManager.Flush();
        SaveManager.Flush();
        Assert.Single(_world.Errors); // the next try comes later, not in the next frame
        Assert.Equal(1, SaveManager.GetInt("a"));
    }

    [Fact]
    public void A_program_that_is_killed_leaves_its_last_save_or_a_newer_one()
    {
        // The fixed seed repeats the numbers of steps and the spins, though not the exact moment
        // at which the child dies.
        var random = new Random(3);
        int last = 0;
        for (int round = 0; round < 12; round++)
        {
            using Process child = ChildProcess.Start("SavePreferences", PreferencesFile);
            int steps = random.Next(1, 40);
            for (int i = 0; i < steps; i++)
                last = int.Parse(child.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
            Thread.SpinWait(random.Next(200_000)); // stop at a random moment of the next save
            child.Kill();
            // The child may have printed more before it died. "5\n6\n" splits into "5", "6" and an
            // empty rest, and the pattern takes "6"; a number cut off after the last line break is
            // dropped. If no whole line is left, last stays.
            last = child.StandardOutput.ReadToEnd().Split('\n') is [.., var line, _] ? int.Parse(line, CultureInfo.InvariantCulture) : last;
            child.WaitForExit();

            SaveManager.Store = new Preferences(PreferencesFile);
            int count = SaveManager.GetInt("count");
            // The child can die after a save but before it prints the number, so the file may be
            // one ahead.
            Assert.InRange(count, last, last + 1);
            // All texts must carry the same number as "count", otherwise the file would be a
            // mixture of two saves.
            Assert.All(Enumerable.Range(0, 200), i => Assert.Equal($"{count}", SaveManager.GetString($"text.{i}")));
        }

        Assert.Empty(_world.Errors);
    }
}
