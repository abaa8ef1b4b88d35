/*
 * Answers what the arena screen shows: rewards still waiting, the player's group, the masters and
 * the time left. Chests left from before are paid while the answer is built, ahead of any look at
 * the arena's state. The lists and times are added only if a term is running and the table isn't
 * locked. Handle therefore changes the account as well as reading it.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetPVPInfoHandler(Arena arena, Trades trades, ElitePasses passes, GameClock clock)
    : IPlayerHandler<NetPVPInfo, NetPVPInfoAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    /// <summary>A closed arena is no error, and still pays: negative codes open no box in the client.</summary>
    public RESULT Handle(Player player, NetPVPInfo request, ref NetPVPInfoAck ack)
    {
        Account account = player.Account;
        // PVPExJoin holds the id of a past term not yet settled; PVPExpiredRewardHandler sets it
        // back to 0.
        bool hasPastTerm = account.PVPExJoin != 0;
        ack = ack with
        {
            YesterdayStarRewards = [.. Arena.TakeChests(player)
                .Select(left => new IDtoRewardItems(left.Chest, trades.Give(player, left.Reward)))],
            HasExpiredReward = hasPastTerm,
            HasDailyReward = Arena.OutcomeOf(player) is { } day && !Arena.IsOfPastTerm(player, day),
        };
        RESULT state = arena.State(player);
        // Only the locked table hides the lists; with any other state they are filled in, even
        // though the code returned isn't success.
        if (state != RESULT.ERROR_PVP_TABLE_LOCKED && arena.Current() is { } term)
        {
            Arena.Place[] group = arena.Group(player);
            // The player's place is stored from the same group that is sent, so account and list
            // agree.
            account.PVPGroup = Arena.OwnPlace(group);
            ack = ack with
            {
                PVP_id = term.Id,
                Current = [.. group.Select(place => ToWire(player, place))],
                GrandMaster = [.. arena.Masters(player, term).Select(place => ToWire(player, place))],
                LeftTime_Today = clock.Tomorrow - clock.Now,
                LeftTime = term.SecondsLeft - GameClock.DaySeconds, // then comes the day of rest
                LeftTime_TeaTime = arena.TeaTimeLeft(term),
                PVP_Day = term.Day,
            };
        }

        return (RESULT)(-(int)state);
    }

    /// <summary>
    /// A place without a rival is taken for the asking player's own, so other pilots must come with
    /// Rival set.
    /// </summary>
    private SPVPInfo ToWire(Player player, Arena.Place place) => place.Rival is { } rival
        ? new SPVPInfo(rival.Number, rival.Name, place.Score, place.Rank, rival.Helmet, rival.Commission, false)
        : new SPVPInfo(player.Id, player.Account.PlayerName, place.Score, place.Rank,
            player.Account.ImageIndex, player.Account.Commission, passes.OwnsSeason(player));
}
