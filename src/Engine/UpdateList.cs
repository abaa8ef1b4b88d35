using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Components called in the order in which they came. One that leaves during a round isn't called any more; one that
/// comes during a round waits for the next.
/// </summary>
internal sealed class UpdateList<T>(Action<T> call) where T : class
{
    private readonly List<T?> _components = [];
    private bool _running;
    private bool _hasGaps;

    public void Add(Component component)
    {
        if (component is T updated)
            _components.Add(updated);
    }

    public void Remove(Component component)
    {
        if (component is not T updated || _components.IndexOf(updated) is var index && index < 0)
            return;
        if (_running)
        {
            _components[index] = null;
            _hasGaps = true;
        }
        else
        {
            _components.RemoveAt(index);
        }
    }

    public void Run()
    {
        _running = true;
        int count = _components.Count;
        for (int i = 0; i < count; i++)
        {
            if (_components[i] is not { } component)
                continue;
            try
            {
                call(component);
            }
            catch (Exception error)
            {
                Log.Error(error, component.ToString() ?? "");
            }
        }

        _running = false;
        if (_hasGaps)
        {
            _components.RemoveAll(component => component == null);
            _hasGaps = false;
        }
    }
}
