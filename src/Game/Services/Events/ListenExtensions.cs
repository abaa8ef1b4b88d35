using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Registers callbacks of windows, pages and widgets: <c>this.Listen(EGameEvent.RESOURCE_CHANGED, ShowCoins)</c>, once when they are
/// created.
/// </summary>
public static class ListenExtensions
{
    /// <summary>Registers the callback until the component is destroyed. It is called also while the window is closed.</summary>
    public static void Listen(this Component owner, EGameEvent which, Action call) => owner.Listen<GameEventArgs>(which, _ => call());

    /// <inheritdoc cref="Listen(Component, EGameEvent, Action)"/>
    public static void Listen(this Component owner, EGameEvent which, Func<Task> call) =>
        owner.Listen<GameEventArgs>(which, _ => call().Forget($"{owner}, {which}"));

    /// <summary>
    /// Calls back when the player's name, helmet or rank changes. That happens in the profile, which opens above other windows.
    /// </summary>
    public static void ListenToProfile(this Component owner, Action call)
    {
        foreach (EGameEvent change in (EGameEvent[])[EGameEvent.PLAYER_RENAMED, EGameEvent.HELMET_CHANGED, EGameEvent.COMMISSION_CHANGED])
            owner.Listen(change, call);
    }

    /// <inheritdoc cref="Listen(Component, EGameEvent, Action)"/>
    public static void Listen<T>(this Component owner, EGameEvent which, Action<T> call) where T : GameEventArgs
    {
        GameEventManager.eventCallback callback = args => call((T)args);
        GameEventManager.RegisterEvent(which, callback, callback);
        owner.Destroyed.Register(() => GameEventManager.UnregisterEvent(callback));
    }
}
