/*
 * Stores how far the player is in the tutorial; the request's type selects the ordinary steps, the
 * special steps or, for a type other than those two, both.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class SetTutorialStepsHandler(NewAccount accounts) : IPlayerHandler<NetSetTutorialSteps, NetSetTutorialStepsAck>
{
    public RESULT Handle(Player player, NetSetTutorialSteps request, ref NetSetTutorialStepsAck ack)
    {
        if (request.Type is < 0 or >= ETutorialStepsType.ETutorialStepsTypeMax || request.TutorialSteps < 0)
            return RESULT.ERROR_INVALID_PARAM;
        if (request.Type != ETutorialStepsType.ETutorialStepsType_SpecialSteps)
        {
            // Worked out before the steps are raised, so EndTutorial runs on the request that
            // crosses the finishing step and not on later ones, when the stored value is already
            // there.
            bool ends = player.Account.Tutorial_Steps < ZDefine.GUIDE_FINISHED_STEP && request.TutorialSteps >= ZDefine.GUIDE_FINISHED_STEP;
            // Never lowered: a player who has finished may fly the first flight again.
            player.Account.Tutorial_Steps = Math.Max(player.Account.Tutorial_Steps, request.TutorialSteps);
            if (ends)
                accounts.EndTutorial(player);
        }

        if (request.Type != ETutorialStepsType.ETutorialStepsType_Steps)
            player.Account.Tutorial_SpecialSteps = request.TutorialSpecialSteps;
        return RESULT.SUCCEED;
    }
}
