/*
 * Checks which names players may take and when they may apply for promotion. The first test uses
 * the in-memory servers of Play, with a second device as the rival for a name. The other two start
 * servers on a folder of their own: one fills the accounts by SQL beforehand, the other needs a
 * setting that Play does not offer. A refused renaming carries its suggestion in recommendNewName,
 * which the name tests compare.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Tests;

public sealed class NameAndRankTests
{
    [Fact]
    public void A_refused_name_comes_back_as_one_that_is_free()
    {
        using var play = new Play();
        play.Do<NetPlayerChangeName, NetPlayerChangeNameAck>(new(play.Header, "Шестнадцать букв")); // "sixteen letters", which it has
        using Device other = new Device(play.Servers.LoginAddress, "other").Enter();
        // A name is refused even if only its form is wrong, and the suggestion is a form that
        // would do. The second differs from the taken name by case alone; as it already fills 16
        // letters, the 2 replaces the last one. The third is cut to 16 letters, and the fourth
        // loses its tab.
        foreach ((string wanted, string free) in new[]
        {
            (" Night Commander", "Night Commander"), // fifteen letters, and free
            ("ШЕСТНАДЦАТЬ БУКВ", "ШЕСТНАДЦАТЬ БУК2"),
            ("The longest name of them all", "The longest name"),
            ("a\tb", "ab"),
        })
        {
            NetPlayerChangeNameAck ack = other.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(new(other.Header, wanted));
            Assert.NotEqual(RESULT.SUCCEED, ack.Result.ResponseCode);
            Assert.Equal(free, ack.recommendNewName);
        }

        string last = "Ace\U0010FFFF"; // no character comes after it
        play.Do<NetPlayerChangeName, NetPlayerChangeNameAck>(new(play.Header, last));
        Assert.Equal(RESULT.ERROR_ITEM_DUPLICATE,
            other.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(new(other.Header, last)).Result.ResponseCode);

        // A new name frees the old one, so the other player now gets what was refused just before.
        play.Do<NetPlayerChangeName, NetPlayerChangeNameAck>(new(play.Header, "Écru"));
        Assert.Equal(RESULT.SUCCEED, other.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(new(other.Header, last)).Result.ResponseCode);
        // Case is ignored outside ASCII too. The suggestion keeps the spelling that was asked for,
        // and here there is room to append the 2.
        Assert.Equal("éCRU2", other.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(new(other.Header, "éCRU")).recommendNewName);

        // One letter under 100 accents looks like a single character but takes 101 chars, so a
        // limit that counted visible characters would let it through.
        NetPlayerChangeNameAck huge = other.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(
            new(other.Header, "a" + new string('\u0300', 100)));
        Assert.NotEqual(RESULT.SUCCEED, huge.Result.ResponseCode);
        Assert.InRange(huge.recommendNewName.Length, 1, 16);
    }

    [Fact]
    public async Task Thousands_of_players_with_like_names_keep_nobody_waiting()
    {
        string folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
        using (var file = new StateFile(folder))
        {
            // The names run from Ace and Ace2 to Ace25000 without a gap, which makes 25001 the
            // first free number.
            file.Execute("""
                WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 25000)
                INSERT INTO Accounts(ShowID, Name) SELECT N, CASE N WHEN 1 THEN 'Ace' ELSE 'Ace' || N END FROM Numbers
                """);
        }

        await using (LocalServers servers = LocalServers.Start(folder, Rows.Design))
        {
            using Device player = new Device(servers.LoginAddress).Enter();
            Assert.Equal("Ace25001", player.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(new(player.Header, "Ace")).recommendNewName);
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task Promotions_wait_for_the_end_of_the_tutorial()
    {
        string folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
        await using (LocalServers servers = LocalServers.Start(
            new ServerSettings { Folder = folder, Design = Rows.Design, FirstTutorialStep = 0 }))
        {
            using Device beginner = new Device(servers.LoginAddress).Enter();
            Assert.Equal(RESULT.ERROR_NO_UNLOCK, Apply());
            beginner.Ask<NetSetTutorialSteps, NetSetTutorialStepsAck>(
                new(beginner.Header, ETutorialStepsType.ETutorialStepsType_Steps, ZDefine.GUIDE_FINISHED_STEP, 0));
            // The other refusal proves that the tutorial no longer stands in the way.
            Assert.Equal(RESULT.ERROR_RANK_DEFICIENT, Apply()); // too little reputation

            RESULT Apply() => beginner.Ask<NetCommissionUpgrade, NetCommissionUpgradeAck>(new(beginner.Header)).Result.ResponseCode;
        }

        Directory.Delete(folder, recursive: true);
    }
}
