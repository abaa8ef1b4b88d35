/*
 * Checks that ZMonitor gives a key to one holder at a time: TryEnter answers at once, WaitEnter
 * waits for the release, and disposing the Lockable gives the key back.
 */
namespace Zentor.Game.Tests;

public sealed class ZMonitorTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_key_has_one_holder()
    {
        // Put together at run time, this is an equal string but not the same object as the
        // literal, so the test fails if keys are compared by reference.
        string same = string.Concat("ke", "y".ToLowerInvariant());
        ZMonitor.Lockable first = ZMonitor.TryEnter("key"), copy = first;
        Assert.True(first);
        Assert.False(ZMonitor.TryEnter(same));
        ZMonitor.Null.Dispose();
        Assert.True(ZMonitor.Exist(same));

        first.Dispose();
        using ZMonitor.Lockable second = ZMonitor.TryEnter(same);
        copy.Dispose(); // a disposed copy must not release the new lock
        Assert.True(second && ZMonitor.Exist("key"));
    }

    [Fact]
    public void Whoever_waits_gets_in_after_a_release()
    {
        ZMonitor.Lockable first = ZMonitor.TryEnter(this);
        Task<ZMonitor.Lockable> waiting = ZMonitor.WaitEnter(this);
        _world.Step(3);
        Assert.False(waiting.IsCompleted);
        first.Dispose();
        using ZMonitor.Lockable second = _world.Run(waiting);
        Assert.True(second);
    }
}
