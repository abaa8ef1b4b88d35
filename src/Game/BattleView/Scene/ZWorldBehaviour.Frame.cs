/*
 * Drives the scene through one picture: the battle's timer, then Advance, then the timer for
 * animations. Advance moves camera, clouds and steering, lets the world catch up with the timer,
 * and calls Present if the world ran a frame, otherwise Predict. Present shows the new state,
 * checks for the end of the battle and runs the posted actions, while Predict only moves visuals
 * and tile map onwards. When the timer is paused or stands still Advance is skipped, and posted
 * actions stay in their queue.
 */
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// The order of what happens in one picture.
public sealed partial class ZWorldBehaviour
{
    private bool _holdsBreath;

    public void OnUpdateManaged()
    {
        if (World is not { } world)
            return;
        if (State == ZWorldBehaviourState.ReadyToStart)
            MoveBehaviour?.TakeHeld();
        // Set by HoldBreath: the battle's timer then follows the global time scale while that
        // returns from slow motion to 1.
        if (_holdsBreath)
            GameTimer.TimeScale = Time.Scale;
        GameTimer.Evaluate(ZWorldTimeManager.Targets.TIMER);
        if (!GameTimer.Paused && GameTimer.DeltaTime > 0)
            Advance(world);
        GameTimer.Evaluate(ZWorldTimeManager.Targets.ANIMATIONS);
    }

    /// <summary>
    /// Runs the action in this picture, after the battle's current frame instead of in the middle of it. Further frames that are due are
    /// dropped.
    /// </summary>
    public void PostAction(Action<ZWorldBehaviour> action)
    {
        World!.Flags = World.Flags.Set(ZWorldFlags.DiscardFrames);
        PostUpdate.Enqueue(action);
    }

    void IWorldBehaviour.PostAction(Action<IWorldBehaviour> action) => PostAction(world => action(world));

    private void Advance(ZWorld world)
    {
        bool rush = world.Mileage._Modifier.TarValue > Fixed.One;
        if (!world.Flags.Any(ZWorldFlags.Viewer)) // the hangar's viewer moves its camera itself
            CameraBehaviour.SmoothEvaluate(rush, PlayerNormalizedPosition, Time.Delta);
        VibrateBehaviour?.Evaluate(Time.Delta);
        CloudBehaviour?.Evaluate(world);
        UpdateSweep(world);
        if (MoveBehaviour != null && !Flight.Steers)
            MoveBehaviour.NextFrame();

        bool ran = world.Update(GameTimer.Now);
        // Seconds by which the picture is ahead of the last synchronous frame, at most one frame
        // long. With 30 frames per second, a time of 1.05 and 31 elapsed frames, it is about
        // 0.017.
        Lead = Math.Clamp(GameTimer.Now - (float)world.Timer.ElapsedSyncFrames / FixedTime.FramesPerSecond,
            0, 1f / FixedTime.FramesPerSecond);
        if (ran)
            Present(world);
        else
            Predict(world);
    }

    private void Present(ZWorld world)
    {
        TileMapManager.UpdateManaged();
        BattleUIBehaviour?.AssignScore(world.CalcuateScore?.BaseReputation ?? 0);
        UpdateEntityBehaviours();
        UpdateCompletion(world);
        // Reset only here, because UpdateEntityBehaviours needs the flag before this to call
        // ShowTeam.
        if (world.Flags.TryReset(ZWorldFlags.TeamActivationChanged))
            UpdateTeamUI();

        while (PostUpdate.TryDequeue(out Action<ZWorldBehaviour>? action))
        {
            // Caught one by one, so that an action that fails doesn't keep those behind it from
            // running.
            try
            {
                action(this);
            }
            catch (Exception error)
            {
                Log.Error(error, "what the battle asked of its picture");
            }
        }
    }

    private void Predict(ZWorld world)
    {
        List<ZEntity> entities = world.Entities;
        for (int i = 0; i < entities.Count; i++)
            if (entities[i] is { Transform: not null, Behaviour: ZEntityBehaviour { IsAlive: true } visual })
                visual.UpdatePredictTransform();
        TileMapManager.UpdateManaged();
    }
}
