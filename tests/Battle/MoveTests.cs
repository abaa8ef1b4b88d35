/*
 * Runs entities through a small arena's world and checks where they are and how fast they go
 * afterwards. The tests build an entity with Mover, let the arena advance by frames or seconds,
 * and read its position or its velocity, VectorArg, back. A second has 32 frames, so a speed of 1
 * covers 0.03125 in one frame. Comparisons to two decimals leave room for fixed-point rounding,
 * while those without a precision must match exactly.
 */
namespace Zentor.Battle.Tests;

public sealed class MoveTests : IDisposable
{
    private readonly Arena _arena = new();

    private ZWorld World => _arena.World;

    public void Dispose() => _arena.Dispose();

    /// <summary>
    /// The callback runs before the entity joins, so the world meets it with its final kinds,
    /// bounds and modifiers.
    /// </summary>
    private ZEntity Mover(double x, double y, FVector2 velocity, Action<ZEntity>? with = null)
    {
        var e = new ZEntity
        {
            Transform = new ZTransform { _localPosition = new(x, y) },
            Move = new ZMove { VectorArg = velocity },
        };
        with?.Invoke(e);
        World.JoinEntity(e);
        return e;
    }

    /// <summary>
    /// The speed is 2 a second. A rate of 0.5 counts as 1 and leaves the way at 2, while a rate of
    /// 3 makes it 6.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(ZMoveKinds.AffectsByMoveRate, 0.5, 2)] // never slower than usual
    [InlineData(ZMoveKinds.AffectsByMoveRate, 3, 6)]
    public void A_second_of_flight(int kinds, double moveRate, double way)
    {
        ZEntity e = Mover(0, 0, new(0, 2), e => e.Move!.Kinds = kinds);
        World.Mileage.MoveRate = moveRate;
        _arena.Seconds(1);
        Assert.Equal(way, (double)e.Transform!.worldPosition.y, 2);
    }

    [Fact]
    public void A_drop_bounces_off_the_side_but_not_on_it()
    {
        ZEntity outside = Mover(-4.25, 0, default, e => e.Move!.ReboundInnerBounds = ZBoundEdges.LeftRight);
        ZEntity edge = Mover(-4, 0, new(0, 1), e => e.Move!.ReboundInnerBounds = ZBoundEdges.LeftRight);
        outside.Move!.VectorArg = new(-1, 0);
        outside.Transform!._localDirection = ZDirection.Bottom; // flies to the right, in its own frame backwards
        // One frame takes the outer drop from -4.25 to -4.21875. That is 0.21875 beyond the side
        // at -4, and mirrored there it lands on -3.78125, with the x of its velocity turned from
        // -1 to 1. The one exactly on the side keeps place and velocity.
        _arena.Frames(1);
        Assert.Equal(-3.78, (double)outside.Transform.worldPosition.x, 2);
        Assert.Equal(-4, (double)edge.Transform!.worldPosition.x);
        Assert.Equal(1, (double)outside.Move.VectorArg.x);
        Assert.Equal(1, (double)edge.Move!.VectorArg.y);
    }

    /// <summary>
    /// The velocity is zero, so y is still the start value when the edge is tested. The limit
    /// itself, -100, counts as inside.
    /// </summary>
    [Theory]
    [InlineData(-100, false)]
    [InlineData(-100.01, true)]
    [InlineData(100.01, false)] // leaves at the bottom only
    public void Out_of_the_area_is_gone(double y, bool gone)
    {
        ZEntity e = Mover(0, y, default, e => e.Move!.DisposeOnOutOfEdges = ZBoundEdges.Bottom);
        _arena.Frames(1);
        Assert.Equal(gone, e.Disposed);
        Assert.Equal(!gone, World.Entities.Contains(e));
    }

    /// <summary>
    /// The pull grows linearly from 1 at the reach of 10 to 5 near the source: halfway, at 5, it is
    /// 1 + 4 * 0.5 = 3. Exactly at the source it is 0, yet the global drift stays away, because the
    /// magnet still reaches the entity.
    /// </summary>
    [Theory]
    [InlineData(10, 1, 0)] // at its reach: the weakest pull
    [InlineData(5, 3, 0)]
    [InlineData(0, 0, 0)] // where it is drawn to
    [InlineData(10.01, 0, 0.25)]
    [InlineData(5, 0, 0.25, true)] // an inactive source doesn't pull
    public void A_magnet_pulls_within_its_reach(double distance, double speed, double drift, bool inactive = false)
    {
        var magnet = new ZEntity
        {
            Transform = new ZTransform(),
            Phases = inactive ? ZEntityPhases.Inactive : 0,
            Force = new ZForce
            {
                Layer = 8, Type = ZForce.Types.Magnetic, VectorArg = new(10, 0), Intensity = VarientValue<Fixed>.MinMax(1, 5),
            },
        };
        World.JoinEntity(magnet);
        ZEntity e = Mover(0, distance, default,
            e => e.MoveModifier = new ZMoveModifier { Attribute = ZMoveModifierAttributes.AffectsByForce, ForceLayers = 8 });
        World.MoveModifierHandler.GlobalForce.VectorArg = new(0.25, 0); // acts only on entities that no other force reaches
        _arena.Frames(1);
        Assert.Equal(-speed, (double)e.Move!.VectorArg.y, 2);
        Assert.Equal(drift, (double)e.Move.VectorArg.x, 2);
    }

    [Fact]
    public void An_extra_velocity_adds_up_to_its_limit_once_for_each_layer()
    {
        ZEntity e = Mover(0, 0, default, e => e.MoveModifier = new ZMoveModifier
        {
            Attribute = ZMoveModifierAttributes.AffectsByArg,
            Arg = new(0, 1),
            ArgLimit = 5,
            ForceLayers = 3,
        });
        // ForceLayers 3 has two bits set, so a frame adds 1 twice, which makes 2. The third frame
        // would reach 6 and is held at 5.
        _arena.Frames(1);
        Assert.Equal(2, (double)e.Move!.VectorArg.y, 2);
        _arena.Frames(9);
        Assert.Equal(5, (double)e.Move.VectorArg.y, 2);
    }
}
