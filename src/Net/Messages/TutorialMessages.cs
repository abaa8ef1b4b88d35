/*
 * Carries three independent exchanges for the tutorial: storing its progress, getting its pilot
 * and opening its chest. Each request names what it wants by a number or a step, and each answer
 * returns the changed objects in CoSync; the pilot's and the chest's also say what was given.
 */
namespace Zentor.Networking;

/// <summary>
/// Both step numbers travel whatever the Type, so a caller who means only one still has to fill in
/// the other.
/// </summary>
[EventIdentifier(NetEventID.EVTID_SET_TUTORIAL_STEPS)]
public readonly record struct NetSetTutorialSteps(
    NetHeader header,
    ETutorialStepsType Type,
    int TutorialSteps,
    int TutorialSpecialSteps);

[EventIdentifier(NetEventID.EVTID_SET_TUTORIAL_STEPS_ACK)]
public readonly record struct NetSetTutorialStepsAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GET_TUTORIAL_WINGMAN)]
public readonly record struct NetGetTutorialWingman(NetHeader header, long Tutorial_WingmanID);

[EventIdentifier(NetEventID.EVTID_GET_TUTORIAL_WINGMAN_ACK)]
public readonly record struct NetGetTutorialWingmanAck(
    NetResult responseResult,
    long WingmanID,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_TUTORIAL_CHEST)]
public readonly record struct NetTutorialChest(NetHeader header, long chestID);

[EventIdentifier(NetEventID.EVTID_TUTORIAL_CHEST_ACK)]
public readonly record struct NetTutorialChestAck(
    NetResult responseResult,
    RewardItem[] Reward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// These values aren't flags. Both is 0, and combining Steps with SpecialSteps by a bitwise or
/// gives 3, which is the bound and not Both.
/// </summary>
public enum ETutorialStepsType
{
    ETutorialStepsType_Both = 0,
    ETutorialStepsType_Steps = 1,
    ETutorialStepsType_SpecialSteps = 2,
    ETutorialStepsTypeMax = 3,
}
