using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// After a victory a wave runs out from the fallen boss and removes the enemies and shots that are left: they can't do any damage, so they
// shouldn't be seen.
public sealed partial class ZWorldBehaviour
{
    private const float SweepSpeed = 22;
    private const float SweepEnd = 30;

    private Vector3 _sweepFrom;
    private float _sweep;

    /// <summary>Starts the wave, if the battle is won with this boss.</summary>
    public void Sweep(Vector3 from)
    {
        if (_sweep > 0 || World is not { Stage: { } stage } world || stage.GetState(world) != ZStageState.Completed)
            return;
        _sweepFrom = from;
        _sweep = 0.1f;
    }

    /// <summary>True for an enemy or a shot that the wave has passed.</summary>
    internal bool IsSwept(ZEntityBehaviour visual) =>
        _sweep > 0 && !visual.Stays && visual.Entity?.Group?.GroupID == ZWorld.EnemyGroupID
        && Vector3.DistanceSquared(visual.Transform.Position, _sweepFrom) <= _sweep * _sweep;

    private void UpdateSweep(ZWorld world)
    {
        if (_sweep <= 0)
            return;
        _sweep += SweepSpeed * Time.Delta;
        foreach (ZEntity entity in world.Entities)
        {
            if (entity.Behaviour is not ZEntityBehaviour { IsAlive: true, VisualNode.ActiveSelf: true } visual || !IsSwept(visual))
                continue;
            visual.SetVisible(false);
            if (_sweep > SweepEnd)
                continue; // entities that appear after the wave are only hidden
            if (entity.Tags.Any(ZTags.UNIT))
                visual.OnEvent(this, ZEntityEventKind.Dead);
            else
                Blasts.Hit(visual.Transform.Position, 0.4f);
        }
    }
}
