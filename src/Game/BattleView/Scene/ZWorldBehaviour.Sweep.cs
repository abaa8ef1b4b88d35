using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// A won battle hurts nobody any more, so nothing hostile is left to be seen: a wave runs out from where the boss fell and
/// takes shots and stragglers along.
/// </summary>
public sealed partial class ZWorldBehaviour
{
    private const float SweepSpeed = 22;
    private const float SweepEnd = 30;

    private Vector3 _sweepFrom;
    private float _sweep;

    /// <summary>Only the end of the last boss ends the battle, too.</summary>
    public void Sweep(Vector3 from)
    {
        if (_sweep > 0 || World is not { Stage: { } stage } world || stage.GetState(world) != ZStageState.Completed)
            return;
        _sweepFrom = from;
        _sweep = 0.1f;
    }

    /// <summary>The wave has passed here. What the enemy drops counts as theirs, but it's the player's to collect.</summary>
    internal bool IsSwept(ZEntity? entity, Vector3 at) =>
        _sweep > 0 && entity?.Group?.GroupID == ZWorld.EnemyGroupID && !entity.Tags.Any(ZTags.DROP) && Vector3.DistanceSquared(at, _sweepFrom) <= _sweep * _sweep;

    private void UpdateSweep(ZWorld world)
    {
        if (_sweep <= 0)
            return;
        _sweep += SweepSpeed * Time.Delta;
        foreach (ZEntity entity in world.Entities)
        {
            if (entity.Behaviour is not ZEntityBehaviour { IsAlive: true, VisualNode.ActiveSelf: true } visual || !IsSwept(entity, visual.Transform.Position))
                continue;
            visual.SetVisible(false);
            if (_sweep > SweepEnd)
                continue; // who comes later never shows
            if (entity.Tags.Any(ZTags.UNIT))
                visual.OnEvent(this, ZEntityEventKind.Dead);
            else
                Blasts.Hit(visual.Transform.Position, 0.4f);
        }
    }
}
