using System.Reflection;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// An event of a widget or a component. The template binds methods by name; code adds listeners at run time. An exception of one
/// listener is logged, and the others are still called.
/// </summary>
public abstract class TemplateEventBase
{
    private readonly List<(Delegate Given, Delegate Call, bool Bound)> _listeners = [];

    /// <param name="constants">The arguments that the template writes in brackets; null for the event's own values.</param>
    internal abstract void Bind(object target, MethodInfo method, object?[]? constants);

    /// <summary>Removes the listeners that code added; those of the template stay.</summary>
    public void Clear() => _listeners.RemoveAll(listener => !listener.Bound);

    protected void Add(Delegate given, Delegate call, bool bound) => _listeners.Add((given, call, bound));

    protected void Remove(Delegate given)
    {
        int index = _listeners.FindLastIndex(listener => listener.Given.Equals(given) && !listener.Bound);
        if (index >= 0)
            _listeners.RemoveAt(index);
    }

    /// <summary>Calls the listeners that were there at the start; they may add and remove others meanwhile.</summary>
    protected void Each<TCall, TValues>(TValues values, Action<TCall, TValues> tell) where TCall : Delegate
    {
        int count = _listeners.Count;
        if (count == 0)
            return;
        if (count == 1)
        {
            Tell((TCall)_listeners[0].Call, values, tell);
            return;
        }

        foreach ((_, Delegate call, _) in _listeners.ToArray())
            Tell((TCall)call, values, tell);
    }

    protected static void Invoke(object target, MethodInfo method, object?[]? values)
    {
        if (target is Component { IsDestroyed: true })
            return;
        object?[]? arguments = method.GetParameters().Length == 0 ? null : values;
        if (method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null) is Task task)
            task.Forget($"{target}, {method.Name}");
    }

    private static void Tell<TCall, TValues>(TCall call, TValues values, Action<TCall, TValues> tell) where TCall : Delegate
    {
        try
        {
            tell(call, values);
        }
        catch (Exception error)
        {
            Log.Error(error, $"{call.Target?.GetType().Name}.{call.Method.Name}");
        }
    }
}

/// <inheritdoc/>
public class TemplateEvent : TemplateEventBase
{
    public void Add(Action listener) => Add(listener, listener, bound: false);

    /// <summary>Starts the task; its error reaches the log.</summary>
    public void Add(Func<Task> listener) => Add(listener, () => listener().Forget(listener.Method.Name), bound: false);

    public void Remove(Action listener) => base.Remove(listener);

    public void Remove(Func<Task> listener) => base.Remove(listener);

    public void Raise() => Each<Action, int>(0, static (call, _) => call());

    internal override void Bind(object target, MethodInfo method, object?[]? constants)
    {
        Action call = () => Invoke(target, method, constants);
        Add(call, call, bound: true);
    }

    private void Add(Delegate given, Action call, bool bound) => base.Add(given, call, bound);
}

/// <inheritdoc/>
public class TemplateEvent<T> : TemplateEventBase
{
    public void Add(Action<T> listener) => Add(listener, listener, bound: false);

    public void Add(Func<T, Task> listener) =>
        Add(listener, (Action<T>)(value => listener(value).Forget(listener.Method.Name)), bound: false);

    public void Remove(Action<T> listener) => base.Remove(listener);

    public void Remove(Func<T, Task> listener) => base.Remove(listener);

    public void Raise(T value) => Each<Action<T>, T>(value, static (call, value) => call(value));

    internal override void Bind(object target, MethodInfo method, object?[]? constants)
    {
        Action<T> call = value => Invoke(target, method, constants ?? [value]);
        Add(call, call, bound: true);
    }
}

/// <inheritdoc/>
public class TemplateEvent<T1, T2> : TemplateEventBase
{
    public void Add(Action<T1, T2> listener) => Add(listener, listener, bound: false);

    public void Remove(Action<T1, T2> listener) => base.Remove(listener);

    public void Raise(T1 first, T2 second) =>
        Each<Action<T1, T2>, (T1, T2)>((first, second), static (call, values) => call(values.Item1, values.Item2));

    internal override void Bind(object target, MethodInfo method, object?[]? constants)
    {
        Action<T1, T2> call = (first, second) => Invoke(target, method, constants ?? [first, second]);
        Add(call, call, bound: true);
    }
}
