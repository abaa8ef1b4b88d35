using Zentor.Networking;

namespace Zentor.Game.Client;

// Progress and gifts of the tutorial.
public sealed partial class ZClient
{
    /// <param name="type">Which of the two numbers is saved.</param>
    /// <param name="tutorialSteps">The step reached.</param>
    /// <param name="tutorialSpecialSteps">All special steps that are done: step s is bit s - 1.</param>
    public async Task<NetSetTutorialStepsAck> SetTutorialSteps(ETutorialStepsType type, int tutorialSteps, int tutorialSpecialSteps)
    {
        int before = Account!.Tutorial_SpecialSteps;
        NetSetTutorialStepsAck ack =
            await Try(() => Lobby.SetTutorialSteps(new NetSetTutorialSteps(GetHeader(), type, tutorialSteps, tutorialSpecialSteps)));
        if (ack.Succeed())
        {
            int changed = Account!.Tutorial_SpecialSteps ^ before;
            Log($"SetTutorialSteps Type:{type} TutorialSteps:{tutorialSteps} TutorialSpecialSteps:{tutorialSpecialSteps} SpecialStepsDiff:{changed}");
            new ZentorEventTutorialStepSyncedArgs(type, tutorialSteps, changed).SendEvent();
        }

        return ack;
    }

    /// <summary>Gets the pilot that the tutorial gives away.</summary>
    public Task<NetGetTutorialWingmanAck> GetTutorialWingman(long _Tutorial_WingmanID) =>
        Try(() => Lobby.GetTutorialWingman(new NetGetTutorialWingman(GetHeader(), _Tutorial_WingmanID)));

    public async Task<NetTutorialChestAck> TutorialChest(long _chestID)
    {
        Log($"TutorialChest , chestID: {_chestID}");
        NetTutorialChestAck ack = await Try(() => Lobby.GetTutorialChest(new NetTutorialChest(GetHeader(), _chestID)));
        if (ack.Succeed())
            SendResourceEvents();
        return ack;
    }
}
