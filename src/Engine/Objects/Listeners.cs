using Zentor.Core;

namespace Zentor.Engine;

internal static class Listeners
{
    /// <summary>Calls everybody who listens to a static event. One who fails costs neither the others nor the frame.</summary>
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
