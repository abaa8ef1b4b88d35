/*
 * Hands out one pilot from the configured tutorial choices and records which one was taken, so
 * that later requests can't pick another.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Gives the player the tutorial's pilot. A repeated request gets the same answer.</summary>
public sealed class GetTutorialWingmanHandler(AllDataSheet design, Items items, Deeds deeds)
    : IPlayerHandler<NetGetTutorialWingman, NetGetTutorialWingmanAck>
{
    public RESULT Handle(Player player, NetGetTutorialWingman request, ref NetGetTutorialWingmanAck ack)
    {
        if (!design.GameConfigs.TutorialWingman.Contains(request.Tutorial_WingmanID)
            || !design.Wingmen.ContainsKey(request.Tutorial_WingmanID))
        {
            return RESULT.ERROR_DATA_NOT_EXIST;
        }

        // 0 means that none was taken yet; the same pilot again passes, for a client that repeats
        // its request.
        if (player.Records[Record.TutorialPilot] is not 0 and var taken && taken != request.Tutorial_WingmanID)
            return RESULT.ERROR_PROCEDURE; // one of them, not all

        // Must come before the record is written, or the first meeting would not be counted.
        if (player.Records[Record.TutorialPilot] == 0)
            deeds.Add(player, MissisonConditionType.Mdrink, 1); // that's how one meets
        player.Records[Record.TutorialPilot] = request.Tutorial_WingmanID;
        // Runs on a repeat as well, so the same answer depends on AddPilot finding the pilot
        // already there.
        ack = ack with { WingmanID = items.AddPilot(player, request.Tutorial_WingmanID).SerialNumber };
        return RESULT.SUCCEED;
    }
}
