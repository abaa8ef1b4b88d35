using Zentor.Core;

namespace Zentor.Engine;

internal static class Listeners
{
    /// <summary>Calls all listeners of a static event. An exception of one is logged, and the others are still called.</summary>
    public static void Tell<T>(this Action<T>? listeners, T value)
    {
        foreach (Action<T> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception error)
            {
                Log.Error(error, $"{listener.Target ?? listener.Method.DeclaringType}, {listener.Method.Name}");
            }
        }
    }
}
