/*
 * Shows the player's progress on each requested pass by way of ElitePasses.Show. Repeated ids are
 * answered once, and unknown ones are dropped because Show needs a known pass.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetAllPassInfoHandler(AllDataSheet design, ElitePasses passes) : IPlayerHandler<NetGetAccPassInfo, NetGetAccPassInfoAck>
{
    public RESULT Handle(Player player, NetGetAccPassInfo request, ref NetGetAccPassInfoAck ack)
    {
        ack = ack with
        {
            PassList = [.. request.PassIDList.Distinct().Where(design.ElitePassSetting.ContainsKey)
                .Select(pass => passes.Show(player, pass))],
        };
        return RESULT.SUCCEED;
    }
}
