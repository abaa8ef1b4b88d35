using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>While this clip runs, a tap counts as a hit. It stands in the timeline of a <see cref="QTEScopedAction"/>.</summary>
public sealed class PlayableQTESucessScopeAsset : TimelineClip
{
    protected override void OnStart()
    {
        if (Director.Get<QTEScopedAction>() is { } action)
            action.IsScoped = true;
        new ZentorEventQTEEnterSuccessScope().SendEvent();
    }

    protected override void OnStop()
    {
        if (Director.Get<QTEScopedAction>() is { } action)
            action.IsScoped = false;
        new ZentorEventQTELeaveSuccessScope().SendEvent();
    }
}
