/*
 * Lets a player join a real server in a temporary folder, damages the players' file or its copy,
 * and checks what the next opening makes of it. Play starts the server, logs a device in and stops
 * the server again, so the files on disk are free to be read and changed afterwards. When
 * StateFile can't go on with what it finds, its constructor throws DamagedStateException; HasCopy
 * tells whether a better copy exists, and Mend has to run before the folder can be opened. A
 * further Play with the old code then shows whether the account survived, and Kept counts the
 * files that were set aside.
 */
using System.Diagnostics;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Tests;

/// <summary>With any damage to the players' file, the player goes on or is offered the copy.</summary>
public sealed class DamageTests : IDisposable
{
    /// <summary>
    /// Damage is aimed at byte (page - 1) * Page, so this has to equal the page size of the
    /// database file. With another value the damage would land in other tables than the test names.
    /// </summary>
    private const int Page = 4096;

    /// <summary>
    /// xUnit makes a new instance for every test case, so each case has a folder of its own and the
    /// counts of kept files start at zero.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    private string Players => Path.Combine(_folder, "players.db");

    private string Copy => Players + ".copy";

    /// <summary>
    /// Looked up on the disk at each call, so it tells what has been set aside up to that moment.
    /// </summary>
    private string[] Kept => Directory.GetFiles(_folder, "*.damaged-*");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The first three leave so little that, without a copy, the loss can't be told from a first
    /// start. Cut and Noise leave enough to be reported even then.
    /// </summary>
    public enum Kind
    {
        Missing,
        Empty,
        OneByte,
        Cut,
        Noise,
    }

    [Theory]
    [InlineData(Kind.Missing, false)] // without a copy it looks like the first start ever
    [InlineData(Kind.Empty, false)]
    [InlineData(Kind.OneByte, false)]
    [InlineData(Kind.Cut, true)]
    [InlineData(Kind.Noise, true)]
    public async Task A_lost_file_leads_to_its_copy_and_what_is_left_of_it_is_kept(Kind kind, bool isToldWithoutCopy)
    {
        (string code, long account) = await Play();
        // The first round uses the copy as the first session left it, the second one that was
        // renewed by a later start. Each round ends by putting the whole files back, on which the
        // next one builds.
        foreach (bool isFirstEvening in new[] { true, false })
        {
            if (!isFirstEvening)
            {
                File.SetLastWriteTimeUtc(Copy, DateTime.UtcNow.AddDays(-2)); // the next start makes a new one
                await Play(code);
            }

            (byte[] whole, byte[] copy) = (File.ReadAllBytes(Players), File.ReadAllBytes(Copy));
            Damage(whole, kind);
            DamagedStateException error = Assert.Throws<DamagedStateException>(() => new StateFile(_folder));
            Assert.True(error.HasCopy);
            error.Mend();
            // The code goes in unchanged, so it is the account number that proves the copy holds
            // the same player.
            Assert.Equal((code, account), await Play(code));
            // A missing file leaves nothing to set aside.
            Assert.Equal(kind == Kind.Missing ? 0 : 1, Kept.Length);

            // The same damage again, now with the copy gone as well.
            Damage(whole, kind);
            File.Delete(Copy);
            if (isToldWithoutCopy)
            {
                error = Assert.Throws<DamagedStateException>(() => new StateFile(_folder));
                Assert.False(error.HasCopy);
                error.Mend();
                // One file from the mending with a copy and one from this mending without.
                Assert.Equal(2, Kept.Length);
            }

            await using (LocalServers servers = LocalServers.Start(_folder, Rows.Design))
            {
                Assert.Equal(Recovery.Standing.Unknown, servers.Recovery.Find(code, "device", account)); // by which the player is told
                Assert.Empty(servers.Recovery.GamesOf("device"));
            }

            // Otherwise the second round would count the files kept in the first.
            Array.ForEach(Kept, File.Delete);
            File.WriteAllBytes(Players, whole);
            File.WriteAllBytes(Copy, copy);
        }
    }

    /// <summary>In each table and index, a few out of all that are set.</summary>
    [Fact]
    public async Task One_bit_bars_nobody_from_the_game()
    {
        (string code, long account) = await Play();
        (byte[] whole, byte[] copy) = (File.ReadAllBytes(Players), File.ReadAllBytes(Copy));
        var random = new Random(1);
        // Collects how the attempts ended: "at once" with the old code, "choice" by picking the
        // game known for the device, "copy" after mending.
        var seen = new HashSet<string>();
        foreach ((string table, int[] pages) in Tables(whole))
            for (int i = 0; i < 8; i++)
            {
                // Pages are numbered from 1, so page 3 begins at byte 2 * 4096 = 8192. Zero bytes
                // are drawn again, since much of a page may be empty space where damage would show
                // little. The loop ends because the type byte at the head of a B-tree page is
                // never zero.
                int at;
                do
                    at = (pages[random.Next(pages.Length)] - 1) * Page + random.Next(Page);
                while (whole[at] == 0);
                byte[] damaged = [.. whole];
                // XOR with a single set bit changes the byte whatever it held.
                damaged[at] ^= (byte)(1 << random.Next(8));
                // Both files are written anew for each attempt, as the one before may have mended
                // or renewed them.
                File.WriteAllBytes(Players, damaged);
                File.WriteAllBytes(Copy, copy);
                try
                {
                    seen.Add(await GoOn());
                }
                catch (DamagedStateException error)
                {
                    Assert.True(error.HasCopy, table);
                    error.Mend();
                    // Outside the try block, so a second complaint after mending fails the test.
                    await GoOn();
                    seen.Add("copy");
                }
            }

        // Sorted because a set promises no order. All three endings must have occurred, so the
        // test would fail if, say, no damage were ever noticed.
        Assert.Equal(["at once", "choice", "copy"], seen.Order());

        // Goes on as a player would: with his own code if the server still knows it, otherwise
        // with the code that Open returns for the one game of this device. Either way it must be
        // the same account, and its mail must be readable.
        async Task<string> GoOn()
        {
            await using LocalServers servers = LocalServers.Start(_folder, Rows.Design);
            bool isKnown = servers.Recovery.Find(code, "device", account) == Recovery.Standing.Good;
            string own = isKnown ? code : servers.Recovery.Open(servers.Recovery.GamesOf("device").Single().Account, "device");
            using Device device = new Device(servers.LoginAddress) { Code = own }.Enter();
            Assert.Equal(account, device.AccountID);
            Assert.Equal(RESULT.SUCCEED,
                device.Ask<NetMailList, NetMailListAck>(new(device.Header, account, 0, 9, false)).Result.ResponseCode);
            return isKnown ? "at once" : "choice";
        }
    }

    /// <summary>Tables that no player would miss, such as arena flights, which take the most room.</summary>
    [Theory, InlineData("Races"), InlineData("Replies"), InlineData("Devices"), InlineData("Fields")]
    public async Task Damage_to_what_nobody_misses_costs_nothing_even_without_a_copy(string table)
    {
        (string code, long account) = await Play();
        byte[] damaged = File.ReadAllBytes(Players);
        // Noise over the root page cuts off everything below it. Tables opens the file on the disk
        // to find the roots, so it has to be asked before the damaged bytes are written there.
        new Random(1).NextBytes(damaged.AsSpan((Tables(damaged)[table][0] - 1) * Page, Page));
        File.WriteAllBytes(Players, damaged);
        File.Delete(Copy);
        await using LocalServers servers = LocalServers.Start(_folder, Rows.Design);
        // Without Devices the code means nothing to the server any more, yet the game can still be
        // found by the device.
        Assert.Equal(table == "Devices" ? Recovery.Standing.Unknown : Recovery.Standing.Good,
            servers.Recovery.Find(code, "device", account));
        string own = servers.Recovery.Open(servers.Recovery.GamesOf("device").Single().Account, "device");
        using Device device = new Device(servers.LoginAddress) { Code = own }.Enter();
        Assert.Equal((account, 4), (device.AccountID, device.Ask<NetMailCount, NetMailCountAck>(new(device.Header, account)).TotalCount));
        // The damaged file is set aside byte for byte as it was.
        Assert.Equal(damaged, File.ReadAllBytes(Kept.Single()));
    }

    [Fact]
    public async Task What_the_disk_fails_to_read_can_be_tried_again_or_left_for_the_copy()
    {
        (string code, long account) = await Play();
        string whole = Players + ".whole", pipe = Players + ".pipe";
        File.Move(Players, whole);
        // A Unix command, so the test needs a system that has it.
        Process.Start("mkfifo", pipe).WaitForExit();
        File.CreateSymbolicLink(Players, pipe); // reads from a pipe fail, since they name a place in the file
        foreach (bool isTriedAgain in new[] { true, false })
        {
            DamagedStateException error = Assert.Throws<DamagedStateException>(() => new StateFile(_folder));
            Assert.Equal((true, true), (error.MayPass, error.HasCopy));
            // Leaves without mending. The second round must then meet the same error with the copy
            // still on offer, which shows that a failed attempt changes nothing.
            if (isTriedAgain)
                continue;
            error.Mend();
            Assert.Equal((code, account), await Play(code));
        }

        Assert.Single(Kept);
    }

    [Fact]
    public async Task No_copy_takes_the_last_room_on_the_disk()
    {
        await Play();
        File.Delete(Copy);
        long size = new FileInfo(Players).Length;
        foreach (bool isRoomy in new[] { false, true })
        {
            // The division and multiplication round down to whole pages: with 1,000,000 bytes
            // free, 333,333 / 4096 gives 81 pages or 331,776 bytes. The second round cuts the file
            // back to its old size, so that size alone decides whether a copy appears.
            using (FileStream file = File.OpenWrite(Players))
                file.SetLength(isRoomy ? size : new DriveInfo(_folder).AvailableFreeSpace / 3 / Page * Page); // what is empty takes no room
            new StateFile(_folder).Dispose();
            Assert.Equal(isRoomy, File.Exists(Copy));
        }
    }

    /// <summary>Damage that SQLite itself doesn't notice.</summary>
    [Theory]
    [InlineData("DELETE FROM Objects WHERE Category = 'Account'")]
    [InlineData("UPDATE Objects SET Number = Number - 1000 WHERE Category = 'Fleet'")]
    [InlineData("UPDATE Objects SET Data = zeroblob(length(Data)) WHERE Category = 'Fleet'")]
    public async Task A_copy_is_offered_only_when_it_is_better(string damage)
    {
        (string code, _) = await Play();
        byte[] good = File.ReadAllBytes(Copy);
        // Ordinary SQL leaves the pages sound and spoils only what the rows say, so the opening
        // has to check the contents too.
        using (var file = new StateFile(_folder))
            file.Execute(damage);
        Assert.True(Assert.Throws<DamagedStateException>(() => new StateFile(_folder)).HasCopy);
        // Now the copy has the same damage and is no better than the file, so it isn't offered.
        File.Copy(Players, Copy, overwrite: true);
        DamagedStateException error = Assert.Throws<DamagedStateException>(() => new StateFile(_folder));
        Assert.False(error.HasCopy);
        error.Mend();
        Assert.Equal(2, Kept.Length); // both damaged files are kept
        new StateFile(_folder).Dispose();

        File.WriteAllBytes(Copy, good);
        // The opening above left a file without players, beside which the good copy counts as the
        // better one.
        Assert.Throws<DamagedStateException>(() => new StateFile(_folder)).Mend();
        await Play(code);
    }

    [Fact]
    public async Task A_damaged_list_of_fields_costs_nothing_but_a_later_program_is_left_its_file()
    {
        (string code, _) = await Play();
        using (var file = new StateFile(_folder))
            file.Execute("UPDATE Fields SET Name = 'Coio' WHERE Category = 'Account' AND Name = 'Coin'");
        // The account's data still says "Coin", so the wrong name in the list must be overcome
        // without help from a copy.
        File.Delete(Copy);
        await Play(code);

        using (var file = new StateFile(_folder))
        {
            file.Execute("UPDATE Fields SET Name = 'Coio' WHERE Category = 'Account' AND Name = 'Coin'");
            byte[] account =
                file.Query("SELECT Data FROM Objects WHERE Category = 'Account'", row => row.GetFieldValue<byte[]>(0)).Single();
            // Turns "Coin" into "Coio" by its fourth letter. The length stays the same, so nothing
            // behind it moves. List and data now agree on a field that this program doesn't know,
            // as if a later one had written them.
            account[account.AsSpan().IndexOf("Coin"u8) + 3] = (byte)'o';
            file.Execute("UPDATE Objects SET Data = $0 WHERE Category = 'Account'", account);
        }

        // Assert.Throws accepts exactly this type, so taking the file for a damaged one would fail
        // here.
        Assert.Throws<LaterStateException>(() => new StateFile(_folder));
    }

    [Fact]
    public async Task A_copy_has_players_and_never_gives_way_to_one_without()
    {
        new StateFile(_folder).Dispose();
        Assert.False(File.Exists(Copy));
        (string code, _) = await Play();
        byte[] copy = File.ReadAllBytes(Copy);

        File.Delete(Players);
        File.Delete(Copy);
        new StateFile(_folder).Dispose(); // a file without players
        File.WriteAllBytes(Copy, copy);
        // Two days make the copy due for renewal. The file without players must not replace it,
        // but has to be reported instead.
        File.SetLastWriteTimeUtc(Copy, DateTime.UtcNow.AddDays(-2));
        Assert.Throws<DamagedStateException>(() => new StateFile(_folder)).Mend();
        await Play(code);

        File.Delete(Copy);
        Directory.CreateDirectory(Copy + ".part"); // as good as a disk without room
        await Play(code);
        Assert.False(File.Exists(Copy));
    }

    /// <summary>Two programs find the same damage, and both players agree to mend it.</summary>
    [Fact]
    public async Task What_one_program_has_mended_another_leaves_alone()
    {
        (string code, _) = await Play();
        File.WriteAllText(Players, "damaged");
        // All three find the damage before any of them mends it.
        DamagedStateException[] errors = [.. Enumerable.Range(0, 3)
            .Select(_ => Assert.Throws<DamagedStateException>(() => new StateFile(_folder)))];
        errors[0].Mend();
        await using (LocalServers servers = LocalServers.Start(_folder, Rows.Design))
        {
            // The file is in use by a running server here, and the login after it shows that it
            // was left in place.
            errors[1].Mend();
            using Device device = new Device(servers.LoginAddress) { Code = code }.Enter();
        }

        errors[2].Mend();
        await Play(code);
        // A second or third mending that did anything would have set aside another file.
        Assert.Single(Kept);
    }

    /// <summary>
    /// An empty code makes the device ask for a new one and so join as a new player; a given code
    /// continues that game. The device is disposed before the servers, and both are gone when the
    /// task completes.
    /// </summary>
    private async Task<(string Code, long Account)> Play(string code = "")
    {
        await using LocalServers servers = LocalServers.Start(_folder, Rows.Design);
        using Device device = new Device(servers.LoginAddress) { Code = code }.Enter();
        return (device.Code, device.AccountID);
    }

    /// <summary>
    /// Starts from the given bytes and not from the file on the disk, so it can be repeated after a
    /// mending. The bytes are copied first, which keeps the noise out of the caller's array.
    /// </summary>
    private void Damage(byte[] whole, Kind kind)
    {
        File.Delete(Players);
        if (kind == Kind.Missing)
            return;
        byte[] left = [.. whole.AsSpan(0,
            kind switch { Kind.Empty => 0, Kind.OneByte => 1, Kind.Cut => whole.Length / 2, _ => whole.Length })];
        if (kind == Kind.Noise)
            new Random(1).NextBytes(left);
        File.WriteAllBytes(Players, left);
    }

    /// <summary>The pages of each table. The first page has the tables' names and columns.</summary>
    private Dictionary<string, int[]> Tables(byte[] whole)
    {
        // The root pages come from the file on the disk, the pages below them from the given
        // bytes, so both must be the same undamaged database. The schema table doesn't list
        // itself, hence the added row with page 1.
        using var file = new StateFile(_folder);
        return file.Query("SELECT name, rootpage FROM sqlite_schema UNION SELECT 'schema', 1",
            row => (Name: row.GetString(0), Page: row.GetInt32(1)))
            .ToDictionary(table => table.Name, table => PagesFrom(whole, table.Page).ToArray());
    }

    /// <summary>
    /// Walks a SQLite B-tree downwards and gives the page itself first, so the first entry for a
    /// table is its root. Overflow pages are not among them.
    /// </summary>
    private static IEnumerable<int> PagesFrom(byte[] file, int page)
    {
        const int InnerIndex = 2, InnerTable = 5;
        // The first page begins with the 100 bytes of the file header. Cell offsets count from the
        // start of the page all the same, which is why both positions are needed.
        int start = (page - 1) * Page, head = start + (page == 1 ? 100 : 0);
        // Numbers are stored with the high byte first: the bytes 1 and 2 make 1 << 8 | 2 = 258.
        int Number(int at, int size) => file.AsSpan(at, size).ToArray().Aggregate(0, (number, digit) => number << 8 | digit);
        // A leaf has no children. An inner page with n cells has n + 1: the first four bytes of
        // each cell name one, and the last stands in the page header at offset 8.
        IEnumerable<int> below = file[head] is not (InnerIndex or InnerTable) ? []
            : Enumerable.Range(0, Number(head + 3, 2))
                .Select(cell => Number(start + Number(head + 12 + 2 * cell, 2), 4)).Append(Number(head + 8, 4));
        return below.SelectMany(child => PagesFrom(file, child)).Prepend(page);
    }
}
