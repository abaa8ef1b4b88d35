using System.Collections.Concurrent;
using Zentor.Core;

namespace Quorvane.Event;

/// <summary>
/// The parts of the game speak to each other through numbered events. Callbacks run at once, in the order of their
/// registration, on the main thread; one that is added or removed meanwhile changes only the next event.
/// </summary>
public sealed class GameEventManager : IMonoSingleton<GameEventManager>
{
    /// <summary>Two callbacks of the same method and object are equal: a fresh one unregisters the old one.</summary>
    public delegate void eventCallback(GameEventArgs eventArgs);

    private sealed class _GameEventHandler
    {
        public eventCallback? m_eventHandler;
    }

    private readonly ConcurrentQueue<GameEventArgs> m_eventQueue = new();
    private Dictionary<EGameEvent, _GameEventHandler> m_eventHandlerList = [];
    private Dictionary<object, Dictionary<EGameEvent, List<eventCallback>>> m_eventRegistrarEventMap = [];

    /// <param name="registrar">Whoever can later drop all its callbacks in one call.</param>
    public static void RegisterEvent(EGameEvent whichEvent, eventCallback whichCallback, object? registrar = null) =>
        Instance?.Register(whichEvent, whichCallback, registrar);

    /// <summary>Removes one registration, the last one if there are several.</summary>
    public static void UnregisterEvent(EGameEvent whichEvent, eventCallback whichCallback) =>
        Instance?.Unregister(whichEvent, whichCallback);

    /// <summary>Removes everything that was registered with that registrar. When the game ends the manager may be gone first, and its lists with it.</summary>
    public static void UnregisterEvent(object registrar)
    {
        if (HasInstance())
            Instance!.Unregister(registrar);
    }

    public static void SendEvent(GameEventArgs eventArgs) => SendEvent(eventArgs, false);

    /// <param name="useQueue">Whether the event waits for the next update; any thread may send it then.</param>
    public static void SendEvent(GameEventArgs eventArgs, bool useQueue)
    {
        if (useQueue)
            Instance?.m_eventQueue.Enqueue(eventArgs);
        else
            DealEvent(eventArgs);
    }

    /// <summary>A callback that throws is logged: the others hear of the event, and the sender of no error.</summary>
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
        // What a callback queues meanwhile waits for the next update: an event that queues itself must not hold the frame.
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
