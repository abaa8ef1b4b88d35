/*
 * Checks the fixed-point geometry that places entities: exact quarter turns, world places resolved
 * through parents, shortest angles and a damped spring. World values are written to a child and
 * read back through the same chain, so an error in either direction shows. Facings and quarter
 * turns are compared exactly, the rest to two or three decimals.
 */
namespace Zentor.Battle.Tests;

public sealed class TransformTests
{
    [Theory]
    [InlineData(ZDirection.Top, 0, 1)]
    [InlineData(ZDirection.Left, -1, 0)]
    [InlineData(ZDirection.Bottom, 0, -1)]
    [InlineData(ZDirection.Right, 1, 0)]
    public void A_facing_turns_exactly(ZDirection direction, int x, int y)
    {
        var transform = new ZTransform { _localDirection = direction };
        Assert.Equal(new FVector2(x, y), transform.ForwardToWorld(FVector2.up));
        Assert.Equal(FVector2.up, transform.WorldToForward(new(x, y)));
    }

    [Theory]
    [InlineData(ZDirection.Bottom, 0)]
    [InlineData(ZDirection.Left, 0.7)]
    [InlineData(ZDirection.Top, -2.5)]
    public void Places_on_the_plane_survive_a_chain_of_parents(ZDirection direction, double rotation)
    {
        var grandparent = new ZTransform { _localPosition = new(5, -3), _localRotation = 0.4, _localDepth = 2 };
        var parent =
            new ZTransform { Parent = grandparent, _localPosition = new(1, 2), _localDirection = direction, _localRotation = rotation };
        // Parent is assigned first because the world setters after it are to be resolved against
        // the whole chain of turned ancestors.
        var child = new ZTransform
        {
            Parent = parent,
            worldPosition = new(7, 8),
            worldDirection = ZDirection.Right,
            worldRotation = 1,
            worldDepth = 3,
        };
        Check();
        // The second Check expects the same world values without a parent, so leaving with true
        // must rewrite the local ones.
        child.RemoveFromParent(true);
        Assert.Null(child.Parent);
        Check();

        void Check()
        {
            Assert.Equal(7, (double)child.worldPosition.x, 2);
            Assert.Equal(8, (double)child.worldPosition.y, 2);
            Assert.Equal(ZDirection.Right, child.worldDirection);
            Assert.Equal(1, (double)child.worldRotation, 3);
            Assert.Equal(3, child.worldDepth, 3);
        }
    }

    /// <summary>
    /// Zero degrees points up and positive angles turn to the left: 450 is 360 + 90, so a length of
    /// 2 gives (-2, 0).
    /// </summary>
    [Theory]
    [InlineData(90, 1, -1, 0)]
    [InlineData(450, 2, -2, 0)]
    [InlineData(-90, 1, 1, 0)]
    [InlineData(180, 3, 0, -3)]
    [InlineData(-360, 1, 0, 1)]
    public void Quarter_turns_need_no_sine(int degrees, int length, int x, int y) =>
        Assert.Equal(new FVector2(x, y), ZUtil.DegreeToVector(degrees, length));

    /// <summary>
    /// Angles are in radians: from 0 to 4 the way back is shorter, 4 - 2π = -2.283.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 3)]
    [InlineData(0, 4, -2.283)]
    [InlineData(3, -3, 0.283)]
    public void The_short_way_round(double from, double to, double way) => Assert.Equal(way, (double)ZMath.DeltaAngle(from, to), 2);

    [Fact]
    public void A_spring_reaches_its_goal_without_overshooting()
    {
        var spring = new ZFixedSmoothDamp { TarValue = 1, SmoothTime = 0.4, MaxSpeed = Fixed.MaxValue };
        Fixed last = Fixed.Zero;
        // The iterator stores last after the body, so each frame is checked against the one
        // before: the value may neither fall nor pass 1.
        for (int frame = 0; frame < 3 * FixedTime.FramesPerSecond; frame++, last = spring.CurValue)
        {
            spring.Update(FixedTime.FrameDuration);
            Assert.InRange<double>(spring.CurValue, last, 1);
        }

        Assert.Equal(1, (double)last, 3);

        spring = new ZFixedSmoothDamp { TarValue = 5, MaxSpeed = Fixed.MaxValue };
        spring.Update(FixedTime.FrameDuration);
        Assert.Equal(5, (double)spring.CurValue); // without a time it jumps
    }
}
