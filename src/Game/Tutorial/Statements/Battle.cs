using Zentor.Engine;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tutorial;

/// <summary>Slows the game's time down or stops it, until <see cref="GuideStatementRestoreTimeScale"/> or the end of all guides.</summary>
public sealed class GuideStatementSetTimeScale : GuideStatement
{
    [FromTemplate] private readonly float TimeScale = 1;

    public override Task? Execute(GuideMachine runner)
    {
        GuideTimeScale.Set(TimeScale);
        return null;
    }
}

public sealed class GuideStatementRestoreTimeScale : GuideStatement
{
    public override Task? Execute(GuideMachine runner)
    {
        GuideTimeScale.Restore();
        return null;
    }
}

internal static class GuideTimeScale
{
    private const string Last = ZDefine.KEY_GUIDE_LAST_GAME_TIME_SCALE, First = "Guide.First.Game.TimeScale";

    public static void Set(float scale)
    {
        GuideManager.SetData(Last, Time.Scale);
        if (!GuideManager.HasData(First))
            GuideManager.SetData(First, Time.Scale);
        Time.Scale = scale;
    }

    /// <summary>Restores the time scale from before the last change.</summary>
    public static void Restore() => Back(Last);

    /// <summary>Restores the time scale from before the first guide.</summary>
    public static void Reset()
    {
        Back(First);
        GuideManager.RemoveData(Last);
    }

    private static void Back(string key)
    {
        if (!GuideManager.HasData(key))
            return;
        Time.Scale = GuideManager.GetData<float>(key);
        GuideManager.RemoveData(key);
    }
}

/// <summary>Lets the battle go on, as at the player's touch.</summary>
public sealed class GuideStatementResumeBattle : GuideStatement
{
    public override Task? Execute(GuideMachine runner)
    {
        ZBattleUIBehaviour.Instance!.ForceTouch();
        return null;
    }
}

public sealed class GuideStatementSetBattleSkillButton : GuideStatement
{
    [FromTemplate] private readonly bool IsShow = true;

    public override Task? Execute(GuideMachine runner)
    {
        ZBattleUIBehaviour.Instance!.ShowSkillButtons(IsShow);
        return null;
    }
}

/// <summary>Calls the supports, like their button.</summary>
public sealed class GuideStatementTriggerBattleDispersion : GuideStatement
{
    public override Task? Execute(GuideMachine runner)
    {
        ZBattleUIBehaviour.Instance!.OnDispersionClicked();
        return null;
    }
}

/// <summary>Stops the time during a request for a tap, while a guide explains it.</summary>
public sealed class GuideStatementPauseQTEAction : GuideStatement
{
    public override Task? Execute(GuideMachine runner)
    {
        (QTEAction.Current as QTETimelineScopedAction)?.Pause();
        return null;
    }
}
