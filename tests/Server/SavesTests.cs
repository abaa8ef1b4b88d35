/*
 * Checks that saved games survive conversion, damage, a crash and the exchange of files. The tests
 * work on players.db in a folder of their own, with the files that belong to it: the copy, the log
 * that SQLite keeps in players.db-wal, and the file set aside at a conversion. Some go through
 * LocalServers and a device, others open StateFile directly. Opening is the decisive moment: it is
 * there that a missing copy is made, damage is reported and a later format is refused, so the
 * order of opening, closing and copying matters throughout.
 */
using System.IO.Compression;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Tests;

/// <summary>Files of earlier versions, and damaged ones.</summary>
public sealed class SavesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    private string Players => Path.Combine(_folder, "players.db");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Save_of_the_first_version_keeps_everything_under_new_numbers()
    {
        Unpack("version-1.db.gz");
        // The servers end with each round, so the second one reads what the first has written.
        for (int start = 0; start < 2; start++) // the second start has nothing left to convert
        {
            await using LocalServers servers = LocalServers.Start(_folder, Rows.Design);
            using Device device =
                new Device(servers.LoginAddress, "second") { Code = "LoV3G9w5WXe9LfD0YmIsfD97U9NzIzFeFEBgjUtt8yI" }.Enter();
            Account account = device.Account;
            T[] Owned<T>(IReadOnlyList<CoreID>? list) where T : CoreObject => [.. list!.Select(id => (T)device.Store.findCoreObject(id)!)];
            Assert.Equal(("Günther 空", 27000, 600), (account.PlayerName, account.Coin, account.Stone));
            // Converted objects have numbers below zero. The next checks show that their order in
            // the lists is kept.
            Assert.All(account.AirplaneBackpack!, id => Assert.True(id.ID < 0));
            Assert.Equal([210200, 210100, 210300], Owned<AirplaneEntity>(account.AirplaneBackpack).Select(aircraft => aircraft.Template));
            Assert.Equal((Rows.Design.Achievement.Count, 11, 2),
                (Owned<AchievementEntity>(account.Achievements).Length, Owned<ItemEntity>(account.ItemBackpack).Length,
                    Owned<WingmanEntity>(account.WingmanBackpack).Length));
            Fleet fleet = Owned<Fleet>(account.FleetMain).Single();
            // The fleet refers to aircraft and equipment by number, so its references must have
            // changed along with the objects; otherwise they would lead nowhere.
            Assert.Equal((account.AirplaneBackpack![0], account.SpEquipBackpack![0].ID), (fleet.Leader!.Single(), fleet.LeaderEquipment));
            Assert.Equal(RESULT.SUCCEED,
                device.Ask<NetStageEnter, NetStageEnterAck>(new(device.Header, 20000101, 0, 0)).Result.ResponseCode);
        }

        // The old file is kept beside the new one.
        Assert.True(File.Exists(Players + ".version-1"));
    }

    /// <summary>Its answers were kept in another table, and what has come since is missing.</summary>
    [Fact]
    public async Task Save_of_an_early_program_is_played_on()
    {
        Unpack("early-version-2.db.gz");
        await using LocalServers servers = LocalServers.Start(_folder, Rows.Design);
        using Device device = new Device(servers.LoginAddress, "83c4ec729222f192e08d0a2229c253e0")
        {
            Code = "jarPeFC_yhYZt2vTLCQTQYtonLXPskxxrCQJ2KRSi2U",
        }.Enter();
        Account account = device.Account;
        Assert.Equal(("Cirrus", 127700, 244, 4, 27),
            (account.PlayerName, account.Coin, account.Stone, account.AirplaneBackpack!.Count, account.ItemBackpack!.Count));
        Assert.Equal(RESULT.SUCCEED, device.Ask<NetStageEnter, NetStageEnterAck>(new(device.Header, 20000101, 0, 0)).Result.ResponseCode);
    }

    /// <summary>
    /// Saves hold these numbers by their names. After a renaming all players would lose theirs without a word: the campaign would be locked
    /// again. A new number adds its name here.
    /// </summary>
    [Fact]
    public void Numbers_that_saves_hold_keep_their_names()
    {
        const string Names = """
            LastObject Day CalendarDay NewbieDay PlayedDay TutorialPilot LastGuest Mileage BestEndless Deed StageWins StageS StageGrade GroupRewards Bought
            BoughtSince ShopOpened Gacha SeasonBegan SeasonTerm PassOwned PassFree PassPaid Entered ArenaDay ArenaScore ArenaMet ArenaTerm ArenaRaces ArenaOutcome
            ArenaRankFrom ArenaRankTo ArenaRise ArenaMaster ArenaRestScore ArenaChest Score ScoreTerm LastScore LastScoreTerm Offer EventTold ScoreRewarded
            ScoreSeen ScoreWon
            """;
        HashSet<string> odd = [.. Names.Split([' ', '\n'])];
        // Leaves the names that stand on one side only. Renaming Day to Today would leave both,
        // while a name that was just added or removed would leave itself.
        odd.SymmetricExceptWith(Enum.GetNames<State.Record>());
        Assert.Empty(odd);
    }

    /// <summary>
    /// Spoils one page after another, once with zeros and once with noise. Each time the content
    /// must either read as before, or the damage must be reported and the copy must bring
    /// everything back.
    /// </summary>
    [Fact]
    public async Task Damaged_page_does_no_harm_or_leads_back_to_the_copy()
    {
        const int Page = 4096;
        for (int start = 0; start < 2; start++)
        {
            await using LocalServers servers = LocalServers.Start(_folder, Rows.Design);
            using Device device = new Device(servers.LoginAddress).Enter();
        }

        File.Delete(Players + ".copy");
        // Opening the file in Content also makes the copy anew, now equal to the file. The next
        // line reads it, so this call has to stay between the deletion and the reading.
        List<string> whole = Content();
        (byte[] file, byte[] copy) = (File.ReadAllBytes(Players), File.ReadAllBytes(Players + ".copy"));
        // The fixed seed gives the same noise in each run, so a failure can be repeated.
        var random = new Random(1);
        int restored = 0;
        for (int page = 0; page < file.Length / Page; page++)
            foreach (bool isZero in new[] { true, false })
            {
                byte[] damaged = [.. file];
                damaged.AsSpan(page * Page, Page).Clear();
                if (!isZero)
                    random.NextBytes(damaged.AsSpan(page * Page, Page));
                // Both files are written again for each try, because the one before may have
                // mended or changed them.
                File.WriteAllBytes(Players, damaged);
                File.WriteAllBytes(Players + ".copy", copy);
                try
                {
                    // A failed comparison throws another exception than the one caught below, so
                    // content that is wrong without a report fails the test.
                    Assert.Equal(whole, Content());
                }
                catch (DamagedStateException error)
                {
                    Assert.True(error.HasCopy);
                    error.Mend();
                    Assert.Equal(whole, Content());
                    restored++;
                }
            }

        // There are two tries per page, so more than half of them must have been noticed: with 40
        // pages, at least 41 of 80. Without this the test would also pass if the damage never
        // touched anything that is read.
        Assert.True(restored > file.Length / Page);
    }

    [Fact]
    public async Task Servers_that_run_for_weeks_keep_a_copy_of_the_last_day()
    {
        var clock = new ManualClock();
        await using LocalServers servers = LocalServers.Start(
            new ServerSettings { Folder = _folder, Design = Rows.Design, Clock = clock, Built = ManualClock.Built });
        // Each day brings one new player, and the copy holds those of the days before: one account
        // on day 1, two on day 2. The counter is long because the query returns a long.
        for (long day = 0; day < 3; day++)
        {
            new Device(servers.LoginAddress, $"{day}").Enter().Dispose();
            if (day > 0)
            {
                // StateFile opens players.db in a folder, so the copy gets a folder of its own
                // under that name.
                string folder = Directory.CreateDirectory(Path.Combine(_folder, $"{day}")).FullName;
                File.Copy(Players + ".copy", Path.Combine(folder, "players.db"));
                using var copy = new StateFile(folder);
                Assert.Equal(day, copy.Value("SELECT COUNT(*) FROM Accounts"));
            }

            clock.PassDays(1);
        }
    }

    [Fact]
    public async Task Copy_that_was_some_hours_old_at_the_start_is_renewed_when_it_is_a_day_old()
    {
        var clock = new ManualClock();
        LocalServers Start() =>
            LocalServers.Start(new ServerSettings { Folder = _folder, Design = Rows.Design, Clock = clock, Built = ManualClock.Built });
        await using (LocalServers first = Start())
            new Device(first.LoginAddress).Enter().Dispose();
        // Makes the copy 12 hours old at the second start; another 12 pass on the test's clock,
        // which makes a day. The file's own time comes from the system, so a renewed copy is
        // recognised by a time within the last hour.
        File.SetLastWriteTimeUtc(Players + ".copy", DateTime.UtcNow.AddHours(-12));
        await using LocalServers servers = Start();
        clock.Pass(12 * 3600);
        // It takes some activity after the clock has moved for the copy to be renewed.
        new Device(servers.LoginAddress, "other").Enter().Dispose();
        Assert.InRange(File.GetLastWriteTimeUtc(Players + ".copy"), DateTime.UtcNow.AddHours(-1), DateTime.UtcNow);
    }

    [Fact]
    public void Save_of_a_later_program_is_left_alone()
    {
        // A field name that this program does not know marks the save as coming from a later one.
        // It is refused at opening, before anything could be lost from it.
        using (var file = new StateFile(_folder))
            file.Execute("INSERT INTO Fields VALUES('Account', 'Zeppelins')");
        Assert.Throws<LaterStateException>(() => new StateFile(_folder));
    }

    [Fact]
    public async Task File_that_is_copied_over_another_gets_none_of_its_changes()
    {
        await using (LocalServers servers = LocalServers.Start(_folder, Rows.Design))
            new Device(servers.LoginAddress).Enter().Dispose(); // only a file with players gets a copy

        string closed = Folder("closed"), killed = Folder("killed"), killedAgain = Folder("killed again");
        Play("first", closed, isKilled: false);
        Play("second", killed, isKilled: true);
        // Puts back the files as they were while still open, which is what a killed program
        // leaves: the second account is only in the log.
        Bring(killed, "players.db", "players.db-wal");
        File.Delete(Players + ".copy"); // the next start makes a new one
        Play("third", killedAgain, isKilled: true);

        // Each file is laid over the state of the last kill, whose log stays beside it. That log
        // belongs to another file and must not be applied, except in the first case, where the
        // file is its own. The copy was made when the third run opened the file, hence it has two
        // accounts.
        foreach ((string folder, string name, string expected) in new[]
        {
            (killedAgain, "players.db", "first, second, third"), // nothing was copied
            (closed, "players.db", "first"),
            (killed, "players.db", "first"), // without its changes
            (killedAgain, "players.db.copy", "first, second"),
        })
        {
            Bring(killedAgain, "players.db", "players.db-wal");
            File.Copy(Path.Combine(folder, name), Players, overwrite: true);
            using var file = new StateFile(_folder);
            // The first account is the one that entered through the servers above, so it is left
            // out.
            Assert.Equal(expected,
                file.Value("SELECT group_concat(ShowID, ', ') FROM (SELECT ShowID FROM Accounts WHERE Id > 1 ORDER BY Id)"));
        }

        string Folder(string name) => Directory.CreateDirectory(Path.Combine(_folder, name)).FullName;

        void Bring(string folder, params string[] names) =>
            Array.ForEach(names, name => File.Copy(Path.Combine(folder, name), Path.Combine(_folder, name), overwrite: true));

        void Play(string account, string keptIn, bool isKilled)
        {
            using (var file = new StateFile(_folder))
            {
                // The first is so much that SQLite writes it into the file and begins its log anew.
                foreach (int size in new[] { 5_000_000, 1 })
                {
                    file.Begin();
                    file.Execute("INSERT INTO Replies VALUES(NULL, 1, 0, 0, 0, 0, '', zeroblob($0))", size);
                    // Adds the account only in the second, small transaction, so that it stands in
                    // the log that was begun anew.
                    file.Execute("INSERT INTO Accounts(ShowID) SELECT $0 WHERE $1 = 1", account, size);
                    file.Commit();
                }

                // Copying before the file is closed catches the log with its changes; closing
                // would write them into the file, which is what the other case wants.
                if (isKilled)
                    Keep();
            }

            if (!isKilled)
                Keep();
            void Keep() => Array.ForEach(Directory.GetFiles(_folder, "players.db*"),
                part => File.Copy(part, Path.Combine(keptIn, Path.GetFileName(part))));
        }
    }

    private void Unpack(string save)
    {
        using var packed = new GZipStream(File.OpenRead(Path.Combine(AppContext.BaseDirectory, "Saves", save)), CompressionMode.Decompress);
        using FileStream file = File.Create(Players);
        packed.CopyTo(file);
    }

    /// <summary>
    /// Opens the file as the servers do, so it throws DamagedStateException on damage. The data is
    /// turned into hex because strings compare by content, and a failure can be read.
    /// </summary>
    private List<string> Content()
    {
        using var file = new StateFile(_folder);
        return
        [
            .. file.Query("SELECT Category, Number, Data FROM Objects",
                row => $"{row.GetString(0)} {row.GetInt64(1)} {Convert.ToHexString(row.GetFieldValue<byte[]>(2))}"),
            .. file.Query("SELECT Kind, Id, Value FROM Records", row => $"{row.GetString(0)} {row.GetInt64(1)} {row.GetInt64(2)}"),
        ];
    }
}
