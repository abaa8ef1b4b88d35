/*
 * Tells how the player stands with the stages asked for: whether won, the best grade and whether
 * open. The groups of these stages are gathered from the same list and sent with the player's
 * reward record for each.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class StageStatusHandler(AllDataSheet design, Flights flights) : IPlayerHandler<NetStageStatus, NetStageStatusAck>
{
    public RESULT Handle(Player player, NetStageStatus request, ref NetStageStatusAck ack)
    {
        // No list asks for all stages of the kind.
        long[] asked = request.StageIDList.Length > 0 ? [.. request.StageIDList.Distinct().Where(design.Stages.ContainsKey)]
            : [.. design.Stages.Where(stage => (int)stage.Value.SubType == request.SubType).Select(stage => stage.Key)];
        // The row lookup can't fail, as unknown ids were left out above. Stages that share a group
        // yield it once, and 0 stands for no group.
        long[] groups = [.. asked.Select(id => design.Stages[id].GroupID).Where(group => group != 0).Distinct()];
        ack = ack with
        {
            StageStatusList = [.. asked.Select(id => new StageStatus(
                id, player.Records[Record.StageWins, id] > 0, Flights.BestGrade(player, id), flights.IsOpen(player, id) ? 1 : 0))],
            StageGroupList = [.. groups.Select(group => new IdNumber(group, (int)player.Records[Record.GroupRewards, group]))],
        };
        return RESULT.SUCCEED;
    }
}
