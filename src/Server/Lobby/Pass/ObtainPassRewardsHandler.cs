using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Collects all open rewards of one track up to a row.</summary>
public sealed class ObtainPassRewardsHandler(AllDataSheet design, ElitePasses passes, Trades trades)
    : IPlayerHandler<NetObtainPassRewards, NetObtainPassRewardsAck>
{
    private const int Free = 0;
    private const int Paid = 1;

    public RESULT Handle(Player player, NetObtainPassRewards request, ref NetObtainPassRewardsAck ack)
    {
        if (design.ElitePassSetting.GetValueOrDefault(request.PassID) is not { } pass || request.RewardType is not (Free or Paid))
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (request.RewardType == Paid && player.Records[Record.PassOwned, request.PassID] == 0)
            return RESULT.ERROR_NOT_QUALIFIED;
        Record track = request.RewardType == Free ? Record.PassFree : Record.PassPaid;
        int collected = (int)player.Records[track, request.PassID];
        // The growth package goes row by row: its window names a level of the season there.
        int target = pass.Type?.CatCase == PassType.CatOneofCase.GrowthPackage ? collected : request.TargetIndex;
        int last = Math.Max(collected - 1, Math.Min(target, passes.Top(player, request.PassID)));
        // May be empty, which is no error: "Receive all" asks for both tracks.
        int[] rows = [.. Enumerable.Range(collected, last - collected + 1)];
        RewardItem[] rewards = [.. rows.Select(row => design.ElitePassReward[pass.ElitePassRewardID[row]])
            .SelectMany(row => trades.Give(player, Math.Max(0, request.RewardType == Free ? row.FreeRewardID : row.PassRewardID)))];
        player.Records[track, request.PassID] = last + 1;
        ack = ack with { Rewards = rewards, ObtainIndexList = rows, BeforeObtainIndex = collected - 1 };
        return RESULT.SUCCEED;
    }
}
