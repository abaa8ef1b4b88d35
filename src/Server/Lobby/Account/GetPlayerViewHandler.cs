using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Anybody's public profile: the one request that rightly names another account.</summary>
public sealed class GetPlayerViewHandler(Players players) : IPlayerHandler<NetGetPlayerView, NetGetPlayerViewAck>
{
    private readonly CoreObjectManager _views = Players.NewStore(); // they are nobody's property

    public RESULT Handle(Player player, NetGetPlayerView request, ref NetGetPlayerViewAck ack)
    {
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
        (view.MedalGold, view.MedalSilver, view.MedalCopper) = (account.MedalGold, account.MedalSilver, account.MedalCopper);
        view.CareerAirplaneKind = shown.All<AirplaneEntity>(account.AirplaneBackpack).DistinctBy(aircraft => aircraft.Template).Count();
        view.CareerWingmans = shown.All<WingmanEntity>(account.WingmanBackpack).Count(pilot => pilot.Star > 0);
        view.CareerTechPoint = (int)account.TechnologyCenter;
        view.CareerKill = (int)shown.Records[Record.Deed, (long)UnlockType.CatOneofCase.DestroryEnemy];
        view.CareerMileage = (int)shown.Records[Record.Mileage];
        view.CareerPass = (int)shown.Records.Of(Record.StageWins).Sum(stage => stage.Value);
        view.CareerReputation = account.Reputation;
        view.BestUnlimitedReputation = (int)shown.Records[Record.BestEndless];

        // Its medals go along: the client has only its own.
        view.Achievements = account.Achievements;
        player.Outbox.Add(new MultiCoreObjectSync(
            shown.All<AchievementEntity>(account.Achievements).Select(Copy).Append(view).ToDictionary(item => item.ID), null));
        ack = ack with { PlayerViewID = view.ID };
        return RESULT.SUCCEED;
    }

    private CoreObject New(CoreID id)
    {
        _views.removeCoreObject(id);
        return _views.createCoreObject(id);
    }

    /// <summary>The answer is written while the other player may go on playing.</summary>
    private CoreObject Copy(CoreObject item)
    {
        CoreObject copy = New(item.ID);
        foreach (string field in _views.getSchema(item.ID.Category)!.ElementsDesc.Keys)
            copy.setAttribute(field, item.getAttribute(field));
        return copy;
    }
}
