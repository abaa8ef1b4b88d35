namespace Zentor.Engine;

/// <summary>
/// What a task on the main thread can wait for. All of it resumes in the task phase of a frame, after the updates.
/// </summary>
public static class Wait
{
    private abstract class Waiter
    {
        public readonly TaskCompletionSource Source = new();
        public CancellationToken Token;

        public abstract bool IsOver();
    }

    private sealed class FrameWaiter(int frame) : Waiter
    {
        public override bool IsOver() => Time.Frame >= frame;
    }

    private sealed class GameTimeWaiter(double end) : Waiter
    {
        public override bool IsOver() => Time.Now >= end;
    }

    private sealed class RealTimeWaiter(double end) : Waiter
    {
        public override bool IsOver() => Time.RealNow >= end;
    }

    private sealed class ConditionWaiter(Func<bool> condition) : Waiter
    {
        public override bool IsOver() => condition();
    }

    private static readonly List<Waiter> _endOfFrame = [];
    private static List<Waiter> _waiting = [];
    private static List<Waiter> _asked = [];

    public static Task NextFrame(CancellationToken token = default) => Frames(1, token);

    public static Task Frames(int count, CancellationToken token = default) =>
        count <= 0 ? Task.CompletedTask : Add(new FrameWaiter(Time.Frame + count), token);

    /// <summary>Game time: stands still while the time scale is 0.</summary>
    public static Task Seconds(double seconds, CancellationToken token = default) =>
        seconds <= 0 ? Task.CompletedTask : Add(new GameTimeWaiter(Time.Now + seconds), token);

    public static Task RealSeconds(double seconds, CancellationToken token = default) =>
        seconds <= 0 ? Task.CompletedTask : Add(new RealTimeWaiter(Time.RealNow + seconds), token);

    /// <summary>Asks at once, then once a frame. An error of the condition ends the wait with it.</summary>
    public static Task Until(Func<bool> condition, CancellationToken token = default) =>
        condition() ? Task.CompletedTask : Add(new ConditionWaiter(condition), token);

    public static Task While(Func<bool> condition, CancellationToken token = default) => Until(() => !condition(), token);

    /// <summary>Resumes after this frame was drawn.</summary>
    public static Task FrameEnd(CancellationToken token = default)
    {
        var waiter = new FrameWaiter(0) { Token = token };
        _endOfFrame.Add(waiter);
        return waiter.Source.Task;
    }

    internal static void Step()
    {
        if (_waiting.Count == 0)
            return;
        // A resumed task may wait again: it is then added to the other list and asked in the next frame.
        (_waiting, _asked) = (_asked, _waiting);
        foreach (Waiter waiter in _asked)
            if (!End(waiter))
                _waiting.Add(waiter);
        _asked.Clear();
    }

    internal static void StepFrameEnd()
    {
        int count = _endOfFrame.Count;
        for (int i = 0; i < count; i++)
            End(_endOfFrame[i]);
        _endOfFrame.RemoveRange(0, count);
    }

    internal static void Reset()
    {
        _waiting.Clear();
        _endOfFrame.Clear();
    }

    private static Task Add(Waiter waiter, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        waiter.Token = token;
        _waiting.Add(waiter);
        return waiter.Source.Task;
    }

    private static bool End(Waiter waiter)
    {
        if (waiter.Token.IsCancellationRequested)
            return waiter.Source.TrySetCanceled(waiter.Token);
        try
        {
            return waiter.IsOver() && waiter.Source.TrySetResult();
        }
        catch (Exception error)
        {
            return waiter.Source.TrySetException(error);
        }
    }
}
