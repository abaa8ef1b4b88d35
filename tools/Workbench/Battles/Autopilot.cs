using System.Numerics;
using Zentor.Battle;

namespace Zentor.Workbench.Battles;

/// <summary>
/// Flies for whoever balances stages. It looks at what comes towards the aircraft, goes where nothing will be, and only then
/// to where its guns meet an enemy. About as good as a player who keeps his eyes open.
/// </summary>
internal sealed class Autopilot : IBattlePilot
{
    private const int FramesPerLook = 3;
    private const float Speed = 7f; // what a quick finger makes of the aircraft
    private const float Lookahead = 0.9f;
    private const float Margin = 0.3f;

    private readonly Dictionary<ZEntity, Vector2> _last = [];
    private readonly List<Threat> _threats = [];
    private readonly List<Vector2> _targets = [];
    private FVector2 _goal;

    private readonly record struct Threat(Vector2 Place, Vector2 Velocity, float Radius);

    public FVector2 Steer(ZWorld world, ZEntity aircraft)
    {
        if (world.Timer.CurLogicalFrame % FramesPerLook == 1 || _last.Count == 0)
        {
            Look(world, aircraft);
            _goal = Choose(world, aircraft.Transform!.worldPosition);
        }
        return _goal;
    }

    private void Look(ZWorld world, ZEntity aircraft)
    {
        _threats.Clear();
        _targets.Clear();
        float own = Radius(aircraft);
        int layer = aircraft.Collider!.Layer;
        foreach (ZEntity entity in world.Entities)
        {
            if (entity.Transform == null || entity.Collider == null || entity.Group?.GroupID != ZWorld.EnemyGroupID || entity.IsDeadOrWillDispose)
                continue;
            Vector2 place = entity.Transform.worldPosition;
            Vector2 velocity = _last.TryGetValue(entity, out Vector2 last)
                ? (place - last) * (FixedTime.FramesPerSecond / (float)FramesPerLook)
                : entity.Move == null ? Vector2.Zero : entity.Transform.ForwardToWorld(entity.Move.VectorArg);
            _last[entity] = place;
            bool unit = entity.Tags.Any(ZTags.UNIT);
            if ((entity.Collider.AtkLayer & layer) != 0 && (!unit || entity.Attributes?.Damage > Fixed64.Zero))
                _threats.Add(new(place, velocity, Radius(entity) + own));
            if (unit && entity.Attributes != null && (aircraft.Collider.AtkLayer & entity.Collider.Layer) != 0)
                _targets.Add(place + velocity * 0.3f);
        }
        if (_last.Count > 2 * world.Entities.Count + 64)
            _last.Clear();
    }

    /// <summary>Of a fan of places within reach the one with the least danger, then the best shot.</summary>
    private FVector2 Choose(ZWorld world, Vector2 place)
    {
        Vector2 min = world.MoveEdges.Min, max = world.MoveEdges.Max;
        Vector2 best = place;
        float least = float.MaxValue;
        for (int column = -4; column <= 4; column++)
        {
            for (int row = -3; row <= 3; row++)
            {
                Vector2 goal = Vector2.Clamp(place + new Vector2(column * 0.8f, row * 0.8f), min, max);
                float cost = Danger(place, goal) + Wish(goal, min, max) + 0.02f * Vector2.Distance(place, goal);
                if (cost >= least)
                    continue;
                least = cost;
                best = goal;
            }
        }
        return best;
    }

    private float Danger(Vector2 from, Vector2 to)
    {
        Vector2 way = to - from;
        float length = way.Length();
        Vector2 direction = length > 0f ? way / length : Vector2.Zero;
        float danger = 0f;
        foreach (Threat threat in _threats)
        {
            for (float t = 0.06f; t < Lookahead; t += 0.07f)
            {
                Vector2 me = from + direction * MathF.Min(length, Speed * t);
                float gap = Vector2.Distance(me, threat.Place + threat.Velocity * t) - threat.Radius;
                if (gap < 0f)
                {
                    danger += 40f * (1.2f - t);
                    break;
                }
                if (gap < Margin)
                    danger += (Margin - gap) * (1.2f - t);
            }
        }
        return danger;
    }

    /// <summary>Under an enemy, in the lower half, not against the wall.</summary>
    private float Wish(Vector2 goal, Vector2 min, Vector2 max)
    {
        float nearest = 3f;
        foreach (Vector2 target in _targets)
        {
            if (target.Y > goal.Y + 0.5f)
                nearest = MathF.Min(nearest, MathF.Abs(target.X - goal.X) + 0.05f * (target.Y - goal.Y));
        }
        float height = (goal.Y - min.Y) / (max.Y - min.Y);
        float side = MathF.Abs(goal.X - (min.X + max.X) / 2) / (max.X - min.X);
        return 0.5f * nearest + 1.2f * MathF.Abs(height - 0.2f) + 0.5f * side;
    }

    private static float Radius(ZEntity entity)
    {
        float radius = 0f;
        foreach (FCollider shape in entity.Collider!.Colliders!)
        {
            Circle2 circle = FCollider.GetBounds(shape);
            radius = MathF.Max(radius, circle.Origin.Length() + circle.Radius);
        }
        return radius;
    }
}
