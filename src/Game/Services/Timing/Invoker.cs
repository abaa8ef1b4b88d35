using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Calls an action after some seconds of game time; at once for 0 seconds.</summary>
public sealed class Invoker : ICallHelper
{
    public static Invoker Begin(float time, Action call) => Begin<Invoker>(time, call);

    public static Invoker Begin<T1>(float time, Action<T1> call, T1 arg1) =>
        Begin<Invoker>(time, () => call(arg1));

    public static Invoker Begin<T1, T2>(float time, Action<T1, T2> call, T1 arg1, T2 arg2) =>
        Begin<Invoker>(time, () => call(arg1, arg2));

    public static Invoker Begin<T1, T2, T3>(float time, Action<T1, T2, T3> call, T1 arg1, T2 arg2, T3 arg3) =>
        Begin<Invoker>(time, () => call(arg1, arg2, arg3));

    public static Invoker Begin<T1, T2, T3, T4>(float time, Action<T1, T2, T3, T4> call, T1 arg1, T2 arg2, T3 arg3, T4 arg4) =>
        Begin<Invoker>(time, () => call(arg1, arg2, arg3, arg4));

    public static Invoker Begin<T1, T2, T3, T4, T5>(
        float time, Action<T1, T2, T3, T4, T5> call, T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5) =>
        Begin<Invoker>(time, () => call(arg1, arg2, arg3, arg4, arg5));

    protected override void OnStart()
    {
        if (_time > 0)
            RunLater().Forget();
        else
            Run();
    }

    private async Task RunLater()
    {
        await Wait.Seconds(_time, Destroyed);
        Run();
    }
}
