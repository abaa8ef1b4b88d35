/*
 * Checks how tweens run, end and stop by driving them through a `GameLoop` by hand, so that no
 * test waits for real time. Most tests start a tween on `_value` with the helper `To`, advance the
 * loop in chosen steps and compare the number that was written. The loop is made before a test's
 * first tween and disposed after the test.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private float _value;

    public void Dispose() => _loop.Dispose();

    [Fact]
    public async Task Tweens_end_at_their_goal_and_tell_it_once()
    {
        int told = 0;
        Tween tween = To(10, 1).Ease(Ease.Linear).OnComplete(() => told++);
        Task awaited = tween.Task;
        _value = 5; // read when it begins
        _loop.Step(0.25);
        _loop.Step(0.25);
        // Half of the second has passed, so the value is 5 + (10 - 5) × 0.5 = 7.5. A start read at
        // creation would have been 0 and given 5.
        Assert.Equal((7.5f, true), (_value, tween.IsPlaying));
        // Another 1.5 seconds overshoot the end, which must neither pass the goal nor call back
        // twice.
        for (int i = 0; i < 5; i++)
            _loop.Step(0.3);
        Assert.Equal((10, false, 1), (_value, tween.IsActive, told));
        await awaited;

        To(3, 0);
        _loop.Step(0.01);
        Assert.Equal(3, _value);
        // `Complete` works without a step: the goal is written and the callback raises `told` from
        // 1 to 2 at once.
        To(8, 5).OnComplete(() => told++).Complete();
        Assert.Equal((8, 2), (_value, told));
    }

    [Fact]
    public async Task A_killed_tween_stays_where_it_is_and_holds_nobody_up()
    {
        bool told = false;
        Tween tween = To(10, 1).Ease(Ease.Linear).OnComplete(() => told = true);
        Task awaited = tween.Task;
        _loop.Step(0.3);
        tween.Kill();
        _loop.Step(1);
        // This would hang if `Kill` left the task open.
        await awaited;
        Assert.Equal((3, false), (_value, told));
    }

    [Fact]
    public void Game_time_can_stand_still_while_real_time_goes_on()
    {
        Time.Scale = 0;
        Tween game = To(10, 1);
        float real = 0;
        Tween.To(() => real, value => real = value, 10, 1).Unscaled();
        _loop.Step(2);
        Assert.Equal((0, 10, true), (_value, real, game.IsActive));
    }

    [Fact]
    public void A_tween_ends_with_its_target()
    {
        SceneObject node = SceneObject.CreateUi("node");
        Tween tween = node.Rect.MoveTo(new Vector2(100), 1);
        node.Destroy();
        _loop.Step(0.1);
        _loop.Step(0.1);
        Assert.False(tween.IsActive);
    }

    [Fact]
    public void There_and_back_for_ever()
    {
        Tween tween = To(10, 1).Ease(Ease.Linear).Repeat(thereAndBack: true);
        float[] seen = new float[4];
        for (int i = 0; i < seen.Length; i++)
        {
            // The rounds end at 0.75, 1.5, 2.25 and 3 seconds: forth to 7.5, back to 5, forth
            // again to 2.5, then the turning point at 10.
            _loop.Step(0.75 / 3);
            _loop.Step(0.75 / 3);
            _loop.Step(0.75 / 3);
            seen[i] = MathF.Round(_value, 2);
        }

        Assert.Equal([7.5f, 5, 2.5f, 10], seen);
        Assert.True(tween.IsActive);
    }

    private Tween To(float goal, float seconds) => Tween.To(() => _value, value => _value = value, goal, seconds);
}
