using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A template with a pool of its copies. They are made before the battle, and during it only when the pool is empty.</summary>
/// <param name="home">Parent of the copies in the pool.</param>
public sealed class Prefab<T>(Template template, SceneObject home) where T : Component
{
    private readonly Queue<T> _idle = new();

    public Template Template => template;

    /// <summary>An inactive copy, to read the template's settings from.</summary>
    public T Sample { get; } = template.InstantiateAsleep(home).Get<T>()!;

    /// <summary>Fills the pool. Each copy wakes once here, so that its first use in the battle is as fast as the next.</summary>
    public void Reserve(int count)
    {
        for (int i = 0; i < count; i++)
            Return(template.Instantiate<T>(home));
    }

    /// <summary>A copy from the pool, or a new one, below the parent.</summary>
    public T Take(SceneObject parent)
    {
        while (_idle.TryDequeue(out T? next))
        {
            if (next.IsDestroyed)
                continue; // destroyed together with its last parent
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
