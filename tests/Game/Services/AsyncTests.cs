/*
 * Checks when AsyncOperationSource tells its handlers and awaiters of an end, and what Async.Map,
 * Then, Pipe and ConfigureAwait make of it. The tests complete their sources by hand, so that a
 * handler's effect can be looked at right after TrySetResult or TrySetError. The wait with
 * progress is moved on by World.Step instead.
 */
namespace Zentor.Game.Tests;

public sealed class AsyncTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void The_first_completion_counts_and_late_handlers_hear_of_it()
    {
        var source = new AsyncOperationSource<int>();
        var heard = new List<string>();
        ((IAsyncOperation)source).completed += done => heard.Add($"early {done.isDone}");
        IAsyncOperation<string> map = Async.Map(source, number => $"<{number}>");
        map.completed += done => heard.Add($"map {done.result}");
        Assert.Same(source, source.Then(number => heard.Add($"then {number}")));
        source.Report(1.7f);
        // Progress stops at 1, although 1.7 was reported.
        Assert.Equal(1, source.progress);

        Assert.True(source.TrySetResult(5));
        // The second call is made only if the first returns false, so both have been refused when
        // this passes.
        Assert.False(source.TrySetError(new InvalidOperationException()) || source.TrySetResult(6));
        source.completed += done => heard.Add($"late {done.result}");
        map.completed += done => heard.Add($"late map {done.result}");
        // Early handlers run in the order they were added, the mapped one in its source's place;
        // late ones run as soon as they are added.
        Assert.Equal(["early True", "map <5>", "then 5", "late 5", "late map <5>"], heard);
    }

    [Fact]
    public void Awaiting_goes_on_within_the_completion_and_throws_the_error()
    {
        var good = new AsyncOperationSource<int>();
        var bad = new AsyncOperationSource<int>();
        Task<int> result = good.ToAwaitable(), error = bad.ToAwaitable();
        good.TrySetResult(5);
        bad.Then(_ => Assert.Fail("it failed"));
        bad.TrySetError(new FormatException());
        // Looks at the task before a frame can pass. If it weren't done by now, the 0 would fail
        // the test instead of waiting.
        Assert.Equal(5, result.IsCompletedSuccessfully ? _world.Run(result) : 0);
        // A task wraps its error in an AggregateException; ToAsync has to hand out the inner one.
        Assert.IsType<FormatException>(error.Exception?.InnerException);
        Assert.IsType<FormatException>(Async.ToAsync(error).error);
    }

    [Fact]
    public void A_pipe_starts_each_step_after_the_last()
    {
        var steps = new List<AsyncOperationSource>();
        // An iterator runs only as far as it is asked to, so the length of the list tells how many
        // steps the pipe has begun.
        IEnumerable<IAsyncOperation> Steps()
        {
            for (int i = 0; i < 2; i++)
            {
                steps.Add(new AsyncOperationSource());
                yield return steps[i];
            }
        }

        IAsyncOperation pipe = Async.Pipe(Steps());
        Assert.Single(steps);
        steps[0].TrySetError(new FormatException()); // the steps' own business
        Assert.Equal(2, steps.Count);
        Assert.False(pipe.isDone);
        steps[1].TrySetResult();
        Assert.True(pipe.isDone && pipe.error == null && Async.Pipe([]).isDone);
    }

    [Fact]
    public void A_wait_with_progress_can_be_cancelled()
    {
        var source = new AsyncOperationSource();
        var seen = new Progress();
        using var cancel = new CancellationTokenSource();
        Task wait = source.ConfigureAwait(seen, cancel.Token);
        source.Report(0.5f);
        _world.Step();
        Assert.Equal(0.5f, seen.Last);
        cancel.Cancel();
        _world.Step();
        Assert.True(wait.IsCanceled);
    }

    /// <summary>
    /// The platform's own Progress&lt;T&gt; posts its reports, which could arrive after the
    /// assertion; this one takes them at once.
    /// </summary>
    private sealed class Progress : IProgress<float>
    {
        public float Last;

        public void Report(float value) => Last = value;
    }
}
