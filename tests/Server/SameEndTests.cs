/*
 * Plays the same things in two ways, each on fresh servers with the same seed and clock, and
 * compares everything the servers then know of the player. EndOf runs one way and turns the
 * account, its season and its records into lines of text; AssertSameEnd compares the lines of
 * both. A rule that rounds, caps or pays by request instead of by amount shows up as a differing
 * line.
 */
using Zentor.Design;
using Zentor.Networking;
using Record = Zentor.Server.State.Record;

namespace Zentor.Server.Tests;

/// <summary>Two players who do the same in different ways end with the same, down to the last number.</summary>
public sealed class SameEndTests
{
    private const long Stage = 20000101, Shelf = 37000001, Offer = 38000102, Gift = 50300001;

    /// <summary>
    /// Tell passes over these fields, so a different name or ShowID does not count as a different
    /// end.
    /// </summary>
    private static readonly string[] _drawn = [nameof(Account.PlayerName), nameof(Account.ShowID)];

    [Fact]
    public void Three_at_once_are_worth_as_much_as_one_after_the_other()
    {
        // Three requests for one against one request for three. Rewards drawn by luck are switched
        // off, since the number of draws may differ between the two ways.
        AssertSameEnd(play => Act(play, count: 1, times: 3), play => Act(play, count: 3, times: 1), NoLuck);

        // Play hands over a clone of the design data, so the change stays within this test.
        static void NoLuck(AllDataSheet design) => design.Stages[Stage].StageReward = design.Stages[Stage].ADReward = 0;

        static void Act(Play play, int count, int times)
        {
            play.Servers.Patron.Teach(play.Player.AccountID, 2000); // some levels, whose points can be used
            foreach (long item in new[] { Gift, ZDefine.ITEM_STONE, play.Design.GameConfigs.DirectWinToken })
                play.Supply(item, 1000);
            Win(play);
            long[] letters = [.. play.Do<NetMailList, NetMailListAck>(new(play.Header, play.Player.AccountID, 0, 3, false)).Mails
                .Select(letter => letter.MailID)];
            for (int i = 0; i < times; i++)
            {
                play.Do<NetStageExpress, NetStageExpressAck>(new(play.Header, Stage, 0, 0, count));
                play.Do<NetItemSelling, NetItemSellingAck>(new(play.Header, [new IdNumber(play.Stack(Gift)!.SerialNumber, count)]));
                play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Shelf, Offer, count));
                play.Do<NetPropertyPointUse, NetPropertyPointUseAck>(new(play.Header, count, 0, 0));
                // Takes the next letters in turn: with a count of 1 the ranges are 0..1, 1..2 and
                // 2..3, with a count of 3 the single range is 0..3.
                play.Do<NetReceiveMail, NetReceiveMailAck>(
                    new(play.Header, play.Player.AccountID, letters[(i * count)..((i + 1) * count)]));
            }
        }
    }

    [Fact]
    public void Time_brings_as_much_to_who_stays_as_to_who_comes_back()
    {
        const int Minute = 60, Evening = 10 * 60 * Minute; // a new day begins meanwhile
        // One step of 36,000 seconds against 600 steps of 60. Both divide the evening exactly, so
        // the clocks end at the same moment, as they must for the ends to be equal.
        AssertSameEnd(play => Spend(play, Evening), play => Spend(play, Minute)); // the client asks every minute

        static void Spend(Play play, int step)
        {
            Win(play); // for energy that has to come back
            for (int passed = 0; passed < Evening; passed += step)
            {
                play.Clock.Pass(step);
                play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
            }
        }
    }

    private static void Win(Play play)
    {
        // The stage has to be entered before a result for it is sent.
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Stage, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(new(play.Header, Stage, 0, 0, 3000, 0, 0, 0, 100, 1000));
    }

    private static void AssertSameEnd(Action<Play> one, Action<Play> other, Action<AllDataSheet>? change = null)
    {
        (string[] first, string[] second) = (EndOf(one, change), EndOf(other, change));
        // The two differences have no line in common, so they are equal only if both are empty; a
        // failure prints just the lines that differ.
        Assert.Equal(first.Except(second), second.Except(first)); // only the differences are of interest
    }

    /// <summary>All that the servers know of the player in the end.</summary>
    private static string[] EndOf(Action<Play> act, Action<AllDataSheet>? change)
    {
        using var play = new Play(change);
        act(play);
        return play.Servers.Patron.Look(play.Player.AccountID, player =>
        {
            // Objects may refer to each other in a circle or be named twice; each is told once, at
            // the first meeting.
            var told = new HashSet<CoreID>();
            // The array makes the lazy queries run here, while Look still lends the player, and
            // not after it has returned.
            return (string[])
            [
                .. Tell(player.Account), .. Tell(player.Find<Season>(player.Account.SeasonID)),
                .. Enum.GetValues<Record>()
                    .SelectMany(kind => player.Records.Of(kind).Order().Select(entry => $"{kind} {entry.Id}: {entry.Value}")),
            ];

            // Writes one line per field, followed by the lines of the objects that the field
            // refers to, and so on down. A field that holds no references gives an empty list and
            // ends there.
            IEnumerable<string> Tell(CoreObject? item) => item is null || !told.Add(item.ID)
                ? []
                : player.Store.getSchema(item.ID.Category)!.ElementsDesc.Keys.Except(_drawn).SelectMany(field =>
                {
                    (CoreValue value, IReadOnlyList<CoreID> others) =
                        (item.getAttribute(field), item.getAttribute(field).ToCoreIDs() ?? []);
                    return others.Select(player.Store.findCoreObject).SelectMany(Tell)
                        .Prepend($"{item}, {field}: {value}{string.Join(' ', others)}");
                });
        });
    }
}
