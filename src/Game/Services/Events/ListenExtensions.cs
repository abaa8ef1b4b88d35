using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>How windows, pages and widgets hear of events: <c>this.Listen(EGameEvent.RESOURCE_CHANGED, ShowCoins)</c>, once, when they are made.</summary>
public static class ListenExtensions
{
    /// <summary>Until the component is destroyed; a closed window hears it, too.</summary>
    public static void Listen(this Component owner, EGameEvent which, Action call) => owner.Listen<GameEventArgs>(which, _ => call());

    /// <inheritdoc cref="Listen(Component, EGameEvent, Action)"/>
    public static void Listen(this Component owner, EGameEvent which, Func<Task> call) =>
        owner.Listen<GameEventArgs>(which, _ => call().Forget($"{owner}, {which}"));

    /// <inheritdoc cref="Listen(Component, EGameEvent, Action)"/>
    public static void Listen<T>(this Component owner, EGameEvent which, Action<T> call) where T : GameEventArgs
    {
        GameEventManager.eventCallback callback = args => call((T)args);
        GameEventManager.RegisterEvent(which, callback, callback);
        owner.Destroyed.Register(() => GameEventManager.UnregisterEvent(callback));
    }
}
