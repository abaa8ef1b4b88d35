using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// A template whose copies are used again and again. The battle makes none while it is fought, unless more are seen at
/// once than it reckoned with.
/// </summary>
/// <param name="home">Where idle copies wait.</param>
public sealed class Prefab<T>(Template template, SceneObject home) where T : Component
{
    private readonly Queue<T> _idle = new();

    public Template Template => template;

    /// <summary>Never wakes: only to read settings from.</summary>
    public T Sample { get; } = template.InstantiateAsleep(home).Get<T>()!;

    /// <summary>Each has lived for a moment, so that its first real life begins as fast as the next.</summary>
    public void Reserve(int count)
    {
        for (int i = 0; i < count; i++)
            Return(template.Instantiate<T>(home));
    }

    /// <summary>At its place in the template, below the parent.</summary>
    public T Take(SceneObject parent)
    {
        while (_idle.TryDequeue(out T? next))
        {
            if (next.IsDestroyed)
                continue; // went down with its last parent
            next.Object.SetParent(parent);
            next.Object.SetActive(true);
            return next;
        }

        return template.Instantiate<T>(parent);
    }

    public void Return(T used)
    {
        used.Object.SetActive(false);
        used.Object.SetParent(home);
        _idle.Enqueue(used);
    }
}
