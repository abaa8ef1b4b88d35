using System.Collections.Concurrent;
using Zentor.Core;

namespace Quorvane.Event;

/// <summary>
/// Sends numbered events between the parts of the game. Callbacks run at once, in the order of their registration, on the main thread. One
/// that is added or removed during an event takes part, or is left out, only from the next event on.
/// </summary>
public sealed class GameEventManager : IMonoSingleton<GameEventManager>
{
    /// <summary>Two callbacks with the same method and object are equal, so a new delegate can unregister the old one.</summary>
    public delegate void eventCallback(GameEventArgs eventArgs);

    private sealed class _GameEventHandler
    {
        public eventCallback? m_eventHandler;
    }

    private readonly ConcurrentQueue<GameEventArgs> m_eventQueue = new();
    private Dictionary<EGameEvent, _GameEventHandler> m_eventHandlerList = [];
    private Dictionary<object, Dictionary<EGameEvent, List<eventCallback>>> m_eventRegistrarEventMap = [];

    /// <param name="registrar">An object whose callbacks can be unregistered together later.</param>
    public static void RegisterEvent(EGameEvent whichEvent, eventCallback whichCallback, object? registrar = null) =>
        Instance?.Register(whichEvent, whichCallback, registrar);

    /// <summary>Removes one registration of the callback, the last one if there are several.</summary>
    public static void UnregisterEvent(EGameEvent whichEvent, eventCallback whichCallback) =>
        Instance?.Unregister(whichEvent, whichCallback);

    /// <summary>Removes all callbacks of the registrar. Does nothing when the manager is already gone, at the end of the game.</summary>
    public static void UnregisterEvent(object registrar)
    {
        if (HasInstance())
            Instance!.Unregister(registrar);
    }

    public static void SendEvent(GameEventArgs eventArgs) => SendEvent(eventArgs, false);

    /// <param name="useQueue">True to send the event with the next update. It can be sent from any thread then.</param>
    public static void SendEvent(GameEventArgs eventArgs, bool useQueue)
    {
        if (useQueue)
            Instance?.m_eventQueue.Enqueue(eventArgs);
        else
            DealEvent(eventArgs);
    }

    /// <summary>Calls all callbacks. One that throws is logged, and the others are still called.</summary>
    public static void DealEvent(GameEventArgs eventArgs) => Instance?.Deal(eventArgs);

    public void ResetAll() => m_eventHandlerList = [];

    protected override void Init()
    {
        m_eventHandlerList = [];
        m_eventRegistrarEventMap = new Dictionary<object, Dictionary<EGameEvent, List<eventCallback>>>(ReferenceEqualityComparer.Instance);
    }

    protected override void Finish() => ResetAll();

    protected override void OnUpdate()
    {
        // Events that a callback queues now wait for the next update: one that queues itself again would block the frame.
        for (int left = m_eventQueue.Count; left > 0 && m_eventQueue.TryDequeue(out GameEventArgs? eventArgs); left--)
            Deal(eventArgs);
    }

    private void Register(EGameEvent whichEvent, eventCallback whichCallback, object? registrar)
    {
        if (!m_eventHandlerList.TryGetValue(whichEvent, out _GameEventHandler? handler))
            m_eventHandlerList[whichEvent] = handler = new _GameEventHandler();
        handler.m_eventHandler += whichCallback;
        if (registrar == null)
            return;

        if (!m_eventRegistrarEventMap.TryGetValue(registrar, out Dictionary<EGameEvent, List<eventCallback>>? events))
            m_eventRegistrarEventMap[registrar] = events = [];
        if (!events.TryGetValue(whichEvent, out List<eventCallback>? callbacks))
            events[whichEvent] = callbacks = [];
        callbacks.Add(whichCallback);
    }

    private void Unregister(EGameEvent whichEvent, eventCallback whichCallback)
    {
        if (m_eventHandlerList.TryGetValue(whichEvent, out _GameEventHandler? handler))
            handler.m_eventHandler -= whichCallback;
    }

    private void Unregister(object registrar)
    {
        if (!m_eventRegistrarEventMap.Remove(registrar, out Dictionary<EGameEvent, List<eventCallback>>? events))
            return;
        foreach ((EGameEvent whichEvent, List<eventCallback> callbacks) in events)
            foreach (eventCallback callback in callbacks)
                Unregister(whichEvent, callback);
    }

    private void Deal(GameEventArgs eventArgs)
    {
        if (!m_eventHandlerList.TryGetValue(eventArgs.EventID, out _GameEventHandler? handler))
            return;
        foreach (eventCallback callback in Delegate.EnumerateInvocationList(handler.m_eventHandler))
        {
            try
            {
                callback(eventArgs);
            }
            catch (Exception error)
            {
                Log.Error(error, $"{callback.Method.DeclaringType?.Name}.{callback.Method.Name} fails at event {eventArgs.EventID}");
            }
        }
    }
}
