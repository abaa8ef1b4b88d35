using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Tracks of rewards with one row after the other: a free track, and one for owners of the pass.</summary>
public sealed class ElitePasses(AllDataSheet design, Conditions conditions)
{
    /// <summary>The last row that is reached; -1 before the first.</summary>
    public int Top(Player player, long pass) =>
        design.ElitePassSetting[pass].ElitePassRewardID.TakeWhile(row =>
            design.ElitePassReward.GetValueOrDefault(row) is { } reward && conditions.Hold(player, reward.UnlockID)).Count() - 1;

    /// <summary>The collected rewards of a pass. Steps count from 0; -1 means none.</summary>
    public PassInfo Show(Player player, long pass) => new(
        pass, player.Records[Record.PassOwned, pass] > 0, (int)player.Records[Record.PassFree, pass] - 1,
        (int)player.Records[Record.PassPaid, pass] - 1, Top(player, pass));

    /// <summary>Whether the player's name is written in gold.</summary>
    public bool OwnsSeason(Player player) =>
        player.Find<Season>(player.Account.SeasonID) is { } season
        && design.SeasonSetting.GetValueOrDefault(season.Template) is { } row && player.Records[Record.PassOwned, row.ElitePassID] > 0;
}
