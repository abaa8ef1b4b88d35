using Zentor.Engine;

namespace Zentor.Game.Services;

public static class CommonExtension
{
    public static T[] EmptyArray<T>() => [];

    /// <summary>Waits until all are completed, with or without errors.</summary>
    public static Task WaitAll(IAsyncOperation?[] operations) =>
        Wait.Until(() => Array.TrueForAll(operations, operation => operation?.isDone != false));

    /// <inheritdoc cref="WaitAll(IAsyncOperation[])"/>
    public static Task WaitAll(Task?[] waits) => Wait.Until(() => Array.TrueForAll(waits, wait => wait?.IsCompleted != false));
}
