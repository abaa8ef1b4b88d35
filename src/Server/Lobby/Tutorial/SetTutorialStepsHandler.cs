using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby.Tutorial;

public sealed class SetTutorialStepsHandler : IPlayerHandler<NetSetTutorialSteps, NetSetTutorialStepsAck>
{
    public RESULT Handle(Player player, NetSetTutorialSteps request, ref NetSetTutorialStepsAck ack)
    {
        if (request.Type is < 0 or >= ETutorialStepsType.ETutorialStepsTypeMax || request.TutorialSteps < 0)
            return RESULT.ERROR_INVALID_PARAM;
        if (request.Type != ETutorialStepsType.ETutorialStepsType_SpecialSteps)
            player.Account.Tutorial_Steps = request.TutorialSteps;
        if (request.Type != ETutorialStepsType.ETutorialStepsType_Steps)
            player.Account.Tutorial_SpecialSteps = request.TutorialSpecialSteps;
        return RESULT.SUCCEED;
    }
}
