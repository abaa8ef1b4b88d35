/*
 * Counts updates rather than seconds. The Begin overloads wrap the action and its arguments into
 * one call without parameters and hand it to the inherited Begin, OnStart turns the time into a
 * whole counter, and OnUpdate counts that down.
 */
namespace Zentor.Game.Services;

/// <summary>Calls an action after a number of updates.</summary>
public sealed class WaitFrames : ICallHelper
{
    private float _currentTime;

    public static WaitFrames Begin(float time, Action call) => Begin<WaitFrames>(time, call);

    public static WaitFrames Begin<T1>(float time, Action<T1> call, T1 arg1) =>
        Begin<WaitFrames>(time, () => call(arg1));

    public static WaitFrames Begin<T1, T2>(float time, Action<T1, T2> call, T1 arg1, T2 arg2) =>
        Begin<WaitFrames>(time, () => call(arg1, arg2));

    public static WaitFrames Begin<T1, T2, T3>(float time, Action<T1, T2, T3> call, T1 arg1, T2 arg2, T3 arg3) =>
        Begin<WaitFrames>(time, () => call(arg1, arg2, arg3));

    public static WaitFrames Begin<T1, T2, T3, T4>(float time, Action<T1, T2, T3, T4> call, T1 arg1, T2 arg2, T3 arg3, T4 arg4) =>
        Begin<WaitFrames>(time, () => call(arg1, arg2, arg3, arg4));

    public static WaitFrames Begin<T1, T2, T3, T4, T5>(
        float time, Action<T1, T2, T3, T4, T5> call, T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5) =>
        Begin<WaitFrames>(time, () => call(arg1, arg2, arg3, arg4, arg5));

    protected override void OnStart() => _currentTime = MathF.Floor(_time);

    protected override void OnUpdate(float delta, float realDelta)
    {
        // Compares first and subtracts afterwards: a time of 2 or 2.9 lets two updates pass and
        // runs in the third, and 0 or less runs in the first.
        if (_currentTime-- <= 0)
            Run();
    }
}
