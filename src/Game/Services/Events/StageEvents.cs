/*
 * Reports the course of a battle, from entering the stage to its result and the scope of a QTE, to
 * callbacks chosen by number.
 */
namespace Zentor.Game.Services;

// Events for battles and their results.

public sealed class ZentorEventStageEnterArgs() : GameEventArgs(EGameEvent.STAGE_ENTERED);

/// <summary>
/// IsPvP lets one callback tell both kinds of battle apart.
/// </summary>
public sealed class ZentorEventStageFailedArgs(bool isPvp, long stageID) : GameEventArgs(EGameEvent.STAGE_FAILED)
{
    public bool IsPvP { get; } = isPvp;

    public long StageID { get; } = stageID;
}

/// <summary>
/// Carries no IsPvP, unlike the failure, so a callback can't tell the kind of battle from it.
/// </summary>
public sealed class ZentorEventStageResultArgs(long stageID) : GameEventArgs(EGameEvent.STAGE_RESULTED)
{
    public long StageID { get; } = stageID;
}

public sealed class ZentorEventStageResultPage1Args() : GameEventArgs(EGameEvent.STAGE_RESULTE_PAGE1_SHOWN);

public sealed class ZentorEventQTEEnterSuccessScope() : GameEventArgs(EGameEvent.QTE_ENTER_SUCCESS_SCOPE);

public sealed class ZentorEventQTEActionStart() : GameEventArgs(EGameEvent.QTE_ACTION_START);

public sealed class ZentorEventQTELeaveSuccessScope() : GameEventArgs(EGameEvent.QTE_LEAVE_SUCCESS_SCOPE);
