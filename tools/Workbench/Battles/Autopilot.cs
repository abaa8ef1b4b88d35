using System.Numerics;
using Zentor.Battle;

namespace Zentor.Workbench.Battles;

/// <summary>
/// Steers an aircraft about as well as an attentive player, to measure stages. It avoids shots and enemies first, then collects
/// drops, then goes where its guns hit most. It notices new things only after a moment.
/// </summary>
/// <param name="looksToNotice">Tenths of a second until it notices something new: 2 for an alert player.</param>
/// <param name="hand">Null for a quick and careful one.</param>
/// <param name="greed">Percent of a race's tins for which it leaves its way.</param>
/// <param name="turn">Another one for each flight: then it goes for other tins.</param>
internal sealed class Autopilot(int looksToNotice = 2, SlowHand? hand = null, int greed = 100, int turn = 0) : IBattlePilot
{
    /// <summary>Most people take half a second to notice something.</summary>
    public const int OrdinaryEyes = 5;

    private const int FramesPerLook = 3;
    private const float ShotSpeed = 15f;
    private const float Lookahead = 0.9f;
    private const float Margin = 0.3f;
    private const float GunWidth = 0.6f;
    private const float PictureTop = 12f;
    private const float HitAhead = 12f; // the least danger of a way that ends in a shot

    private readonly float _speed = hand == null ? 7f : 5f; // units a second that the aircraft makes under the finger

    // Large enough for any battle, so that the pilot's own allocations don't count when a flight is measured.
    private readonly Dictionary<ZEntity, Seen> _seen = new(1024);
    private readonly List<Threat> _threats = new(1024);
    private readonly List<(Vector2 Place, Vector2 Velocity, float Radius)> _targets = new(256);
    private readonly List<Vector2> _drops = new(256);
    private FVector2 _goal;
    private Vector2? _finger;
    private bool _inTrouble, _seesBoss;
    private Fixed64 _hp;
    private Fixed _skillReady, _supportsReady;

    private readonly record struct Seen(Vector2 Place, int Looks);

    private readonly record struct Threat(Vector2 Place, Vector2 Velocity, float Radius);

    public FVector2 Steer(ZWorld world, ZEntity aircraft)
    {
        if (world.Timer.CurLogicalFrame % FramesPerLook == 1 || _seen.Count == 0)
        {
            Look(world, aircraft);
            _goal = Choose(world, aircraft.Transform!.worldPosition);
        }

        return hand == null ? _goal : Follow(aircraft.Transform!.worldPosition);
    }

    private FVector2 Follow(Vector2 place)
    {
        const float Lost = 2.5f; // further from the aircraft the finger begins anew
        Vector2 from = _finger is { } last && Vector2.Distance(place, last) <= Lost ? last : place, goal = _goal;
        float way = Vector2.Distance(from, goal), step = _speed / FixedTime.FramesPerSecond;
        Vector2 now = way <= step ? goal : Vector2.Lerp(from, goal, step / way);
        _finger = now;
        return new FVector2((Fixed)now.X, (Fixed)now.Y);
    }

    /// <summary>
    /// The leader's skill after a hit or when there is no way round the next one, the supports against a crowd or a boss.
    /// </summary>
    public ZCalls Press(ZWorld world)
    {
        const int Crowd = 6;
        ZCalls calls = ZCalls.None;
        if (hand is { Presses: false })
            return calls;
        ref readonly ZWorldConfig config = ref world.Config;
        if (_inTrouble && world.GameTime >= _skillReady && config.LeaderSpecialEquipmentSkill.ID != 0)
        {
            calls |= ZCalls.Skill;
            _skillReady = world.GameTime + config.LeaderSpecialEquipmentSkillCD;
        }

        if ((_seesBoss || _targets.Count >= Crowd) && world.GameTime >= _supportsReady && config.Team.Supports.Length > 0)
        {
            calls |= ZCalls.Supports;
            _supportsReady = world.GameTime + config.DispersionCD;
        }

        return calls;
    }

    private void Look(ZWorld world, ZEntity aircraft)
    {
        _seesBoss = false;
        Fixed64 hp = aircraft.Attributes!.HP.Value;
        _inTrouble = hp < _hp;
        _hp = hp;
        _threats.Clear();
        _targets.Clear();
        _drops.Clear();
        float own = Radius(aircraft);
        int layer = aircraft.Collider!.Layer;
        foreach (ZEntity entity in world.Entities)
        {
            if (entity.Transform == null || entity.Collider == null
                || entity.Group?.GroupID != ZWorld.EnemyGroupID || entity.IsDeadOrWillDispose)
            {
                continue;
            }

            Vector2 place = entity.Transform.worldPosition;
            bool unit = entity.Tags.Any(ZTags.UNIT);
            if (unit && IsTin(entity, layer))
            {
                if (GoesForTins(world))
                    _drops.Add(place);
                continue;
            }

            // Only drops can't be hurt, and letters on the water don't hurt.
            if (entity.Attributes == null || (!unit && entity.Attributes.Damage == Fixed64.Zero))
            {
                _drops.Add(place);
                continue;
            }

            Seen before = _seen.GetValueOrDefault(entity, new Seen(place, 0));
            Vector2 velocity = before.Looks > 0
                ? (place - before.Place) * (FixedTime.FramesPerSecond / (float)FramesPerLook)
                : entity.Move == null ? Vector2.Zero : entity.Transform.ForwardToWorld(entity.Move.VectorArg);
            _seen[entity] = new Seen(place, before.Looks + 1);
            if (before.Looks < looksToNotice)
                continue;
            if ((entity.Collider.AtkLayer & layer) != 0 && (!unit || entity.Attributes?.Damage > Fixed64.Zero))
                _threats.Add(new(place, velocity, Radius(entity) + own));
            if (unit && entity.Attributes != null && (aircraft.Collider.AtkLayer & entity.Collider.Layer) != 0 && place.Y < PictureTop)
            {
                _targets.Add((place, velocity, Width(entity)));
                _seesBoss |= entity.Tags.Any(ZTags.BOSS);
            }
        }

        if (_seen.Count > 2 * world.Entities.Count + 64)
            _seen.Clear();
    }

    /// <summary>Nobody can hit what hurries a racer, and it hurts nobody.</summary>
    private static bool IsTin(ZEntity unit, int layer) =>
        unit.Collider!.Layer == ZLayers.NONE && (unit.Collider.AtkLayer & layer) != 0 && unit.Attributes!.Damage == Fixed64.Zero;

    private bool GoesForTins(ZWorld world)
    {
        const int Frames = 4 * FixedTime.FramesPerSecond; // a tin is about as long within reach
        return (world.Timer.CurLogicalFrame / Frames * 37 + turn * 29) % 100 < greed;
    }

    /// <summary>The place within reach with the least danger; among equal ones the one with the most hits and drops.</summary>
    private FVector2 Choose(ZWorld world, Vector2 place)
    {
        Vector2 min = world.MoveEdges.Min, max = world.MoveEdges.Max;
        Vector2 best = place;
        float least = float.MaxValue, danger = 0f;
        float care = hand?.CareAt(world.Timer.CurLogicalFrame) ?? 1f;
        for (int column = -6; column <= 6; column++)
        {
            for (int row = -3; row <= 3; row++)
            {
                Vector2 goal = Vector2.Clamp(place + new Vector2(column * 0.6f, row * 0.8f), min, max);
                float risk = Danger(place, goal);
                float cost = care * risk + Wish(place, goal, min, max) + 0.02f * Vector2.Distance(place, goal);
                if (cost >= least)
                    continue;
                least = cost;
                danger = risk;
                best = goal;
            }
        }

        _inTrouble |= danger >= HitAhead;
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
                Vector2 me = from + direction * MathF.Min(length, _speed * t);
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

    /// <summary>How good a place is: where shots hit enemies, near drops, in the lower half and not at the edge.</summary>
    private float Wish(Vector2 place, Vector2 goal, Vector2 min, Vector2 max)
    {
        float hits = 0f, nearest = 4f;
        float arrival = Vector2.Distance(place, goal) / _speed;
        foreach ((Vector2 at, Vector2 velocity, float radius) in _targets)
        {
            if (at.Y < goal.Y + 0.5f)
                continue;
            float flight = arrival + (at.Y - goal.Y) / (ShotSpeed - velocity.Y);
            float aside = MathF.Max(0f, MathF.Abs(at.X + velocity.X * flight - goal.X) - radius);
            hits += MathF.Max(0f, 1f - aside / GunWidth);
            nearest = MathF.Min(nearest, aside + 0.04f * (at.Y - goal.Y));
        }

        float height = (goal.Y - min.Y) / (max.Y - min.Y);
        float side = MathF.Abs(goal.X - (min.X + max.X) / 2) / (max.X - min.X);
        float cost = 0.5f * nearest - 0.5f * MathF.Min(hits, 3f) + 1.2f * MathF.Abs(height - 0.2f) + 0.3f * side;
        foreach (Vector2 drop in _drops)
        {
            if (drop.Y < max.Y)
                cost -= 1.5f * MathF.Max(0f, 1f - Vector2.Distance(drop, goal) / 5f);
        }

        return cost;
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

    /// <summary>Half the width in which shots from below hit the entity.</summary>
    private static float Width(ZEntity entity) => MathF.Min(Radius(entity), 0.5f);
}
