/*
 * Builds a profile of the account asked for and puts it into the asking player's outbox, together
 * with the medals that it names; the ack carries just the profile's ID. A number that Rivals knows
 * gets an invented profile: ViewOf derives it from the rival's strength, and MedalsOf makes medals
 * to match its counts. Any other number has to be a real account, whose values and medals are
 * copied. Both ways make their objects with New, which uses _views as a factory and keeps nothing
 * in it.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>A player's public profile, also that of an invented rival. The only request that may name another account.</summary>
public sealed class GetPlayerViewHandler(AllDataSheet design, Players players, Rivals rivals, Arena arena,
    Leaderboards boards, Conditions conditions) : IPlayerHandler<NetGetPlayerView, NetGetPlayerViewAck>
{
    /// <summary>Numbers for the medals of an invented rival.</summary>
    private const int MedalsEach = 100;

    private readonly CoreObjectManager _views = Players.NewStore(); // for the profiles, which belong to no player's store

    public RESULT Handle(Player player, NetGetPlayerView request, ref NetGetPlayerViewAck ack)
    {
        if (rivals.Find(request.AccountID) is { } rival)
        {
            PlayerView invented = ViewOf(rival);
            invented.RankingPVP = arena.PlaceOf(player, rival);
            invented.RankingUnlimited = boards.EndlessPlace(player, rival);
            // MedalsOf is lazy and makes new objects on each run, so it is run once into an array.
            // The IDs in the profile and the medals sent then come from the same objects.
            AchievementEntity[] medals = [.. MedalsOf(invented)];
            invented.Achievements = [.. medals.Select(medal => medal.ID)];
            player.Outbox.Add(new MultiCoreObjectSync(medals.Append<CoreObject>(invented).ToDictionary(item => item.ID), null));
            ack = ack with { PlayerViewID = invented.ID };
            return RESULT.SUCCEED;
        }

        if (players.Find(request.AccountID) is not { } shown)
            return RESULT.ERROR_ACCOUNT_NOT_EXIST;

        Account account = shown.Account;
        var view = (PlayerView)New(new CoreID(PlayerView.Category, shown.Id));
        view.PlayerID = shown.Id;
        view.ShowID = account.ShowID;
        view.PlayerName = account.PlayerName;
        view.Level = account.Level;
        view.Commission = account.Commission;
        view.ImageIndex = account.ImageIndex;
        view.Reputation = account.Reputation;
        view.PVPRank = account.PVPRank;
        view.RankingPVP = Arena.OwnPlace(arena.Group(shown));
        view.RankingUnlimited = boards.EndlessPlace(shown);
        view.MedalGold = account.MedalGold;
        view.MedalSilver = account.MedalSilver;
        view.MedalCopper = account.MedalCopper;
        // Counts kinds: two aircraft of the same template are one.
        view.CareerAirplaneKind = shown.All<AirplaneEntity>(account.AirplaneBackpack).DistinctBy(aircraft => aircraft.Template).Count();
        view.CareerWingmans = shown.All<WingmanEntity>(account.WingmanBackpack).Count(pilot => pilot.Star > 0);
        view.CareerTechPoint = (int)account.TechnologyCenter;
        view.CareerKill = (int)shown.Records[Record.Deed, (long)UnlockType.CatOneofCase.DestroryEnemy];
        view.CareerMileage = (int)shown.Records[Record.Mileage];
        // A story isn't flown.
        view.CareerPass = (int)shown.Records.Of(Record.StageWins)
            .Where(stage => design.Stages.GetValueOrDefault(stage.Id) is not { DialogueID.Length: > 0 }).Sum(stage => stage.Value);
        view.CareerReputation = account.Reputation;
        view.BestUnlimitedReputation = (int)shown.Records[Record.BestEndless];

        // Send the profile's medals, too: the client only has those of its own player.
        view.Achievements = account.Achievements;
        // The profile names the other player's medals by their IDs, which Copy keeps.
        player.Outbox.Add(new MultiCoreObjectSync(
            shown.All<AchievementEntity>(account.Achievements).Select(Copy).Append(view).ToDictionary(item => item.ID), null));
        ack = ack with { PlayerViewID = view.ID };
        return RESULT.SUCCEED;
    }

    /// <summary>Makes up a profile that fits the rival's strength.</summary>
    private PlayerView ViewOf(Rivals.Rival rival)
    {
        // Each call of Next takes the following number of the sequence, so adding or moving one
        // changes all the values drawn after it.
        Random chance = Rivals.ChanceOf(rival.Number);
        // Strength 5 makes 5 * 5 * 14 = 350, plus 10 to 39, as the upper bound is excluded.
        int flights = rival.Strength * rival.Strength * 14 + chance.Next(10, 40), strength = rival.Strength;
        var view = (PlayerView)New(new CoreID(PlayerView.Category, rival.Number));
        view.PlayerID = rival.Number;
        view.PlayerName = rival.Name;
        view.ImageIndex = rival.Helmet;
        view.Commission = rival.Commission;
        view.PVPRank = strength;
        view.Level = strength * 4 + chance.Next(4);
        view.CareerPass = flights;
        // Kills, mileage and reputation are multiples of the same flights, so that they fit each
        // other. 360 flights make 39,600 to 48,240 kills.
        view.CareerKill = flights * chance.Next(110, 135);
        view.CareerMileage = flights * chance.Next(950, 1150);
        view.Reputation = view.CareerReputation = flights * chance.Next(1150, 1280);
        view.BestUnlimitedReputation = 900 + strength * chance.Next(330, 420);
        // Whole-number division: strength 5 makes 3 + 10 / 3 = 6 kinds, and the cap of 10 is
        // reached at strength 11.
        view.CareerAirplaneKind = Math.Min(3 + strength * 2 / 3, 10);
        view.CareerWingmans = Math.Min(3 + strength * 3 / 4, 10);
        view.CareerTechPoint = strength;
        // Gold stays at or below silver, and silver below copper, which suits the way MedalsOf
        // stacks the grades. Strength 5 has 2 gold, 5 silver and 6 to 8 copper.
        view.MedalGold = strength / 2;
        view.MedalSilver = strength;
        view.MedalCopper = strength + chance.Next(1, 4);
        return view;
    }

    /// <summary>As many of each grade as the view says; each grade comes after the one below it.</summary>
    private IEnumerable<AchievementEntity> MedalsOf(PlayerView view)
    {
        Random chance = Rivals.ChanceOf(view.PlayerID);
        (long Id, Achievement Row)[] rows = [.. design.Achievement.Where(row => row.Value.Phase?.PD.Count > 0)
            .Select(row => (row.Key, row.Value))];
        // The sort below is stable, so medals with equally many phases keep this shuffled order.
        // Those with the most phases come first, since the first ones are to reach the highest
        // grades.
        chance.Shuffle(rows);
        foreach ((int i, (long id, Achievement row)) in rows.OrderByDescending(row => row.Row.Phase.PD.Count).Index())
        {
            long[] goals = [.. row.Phase.PD.Select(phase => conditions.Goal(phase.UID))];
            // Counts the grades whose number is above i. With 7 copper, 5 silver and 2 gold,
            // medals 0 and 1 reach three levels, 2 to 4 reach two, 5 and 6 reach one, and the rest
            // none.
            int reached = Math.Min(new[] { view.MedalCopper, view.MedalSilver, view.MedalGold }.Count(medals => i < medals), goals.Length);
            // Rival 7 gets the IDs from 700 on; they stay apart from those of rival 8 as long as i
            // is below MedalsEach.
            var medal = (AchievementEntity)New(new CoreID(AchievementEntity.Category, view.PlayerID * MedalsEach + i));
            medal.Template = id;
            medal.Done = reached == goals.Length;
            // The level being worked on, or the last one when all are reached.
            medal.Level = Math.Min(reached + 1, goals.Length);
            // With goals 10, 50 and 100 and one reached, the value falls between 10 and 50. For a
            // finished medal both ends are the last goal, so the value is exactly that.
            long from = reached == 0 ? 0 : goals[reached - 1], to = goals[medal.Level - 1];
            medal.Value = (int)(from + (to - from) * chance.NextDouble());
            yield return medal;
        }
    }

    private CoreObject New(CoreID id)
    {
        CoreObject made = _views.createCoreObject(id);
        _views.removeCoreObject(id); // or each profile that anybody has looked at would take memory
        return made;
    }

    /// <summary>Copies an object of the other player, who may change it while the answer is written.</summary>
    private CoreObject Copy(CoreObject item)
    {
        CoreObject copy = New(item.ID);
        // The schema names the fields, so one added there is copied without a change here.
        foreach (string field in _views.getSchema(item.ID.Category)!.ElementsDesc.Keys)
            copy.setAttribute(field, item.getAttribute(field));
        return copy;
    }
}
