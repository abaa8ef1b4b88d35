using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Whether the effect itself plays or a copy of it, and below which parent.</summary>
[Flags]
public enum ZEntityBehaviourSelectorAttributes
{
    InstantiateTarget = 1,

    /// <summary>The battle's interface.</summary>
    Root2D = 4,

    /// <summary>The entity's visual.</summary>
    RootSelf = 8,
}

/// <summary>The effect that plays. Disposing of it destroys a copy.</summary>
public readonly record struct ZEntityBehaviourSelection<T>(T Asset, bool DestroyOnDispose) : IDisposable where T : Component
{
    public void Dispose()
    {
        if (DestroyOnDispose && Asset.Exists())
            Asset.Object.Destroy();
    }
}

public abstract class ZEntityBehaviourComponentSelector<T> : ZEntityBehaviourEventHandler where T : Component
{
    public ZEntityBehaviourSelectorAttributes Attributes { get; set; }

    [FromTemplate]
    public T Target { get; set; } = null!;

    protected ZEntityBehaviourSelection<T> Select(ZWorldBehaviour world)
    {
        if (!Attributes.HasFlag(ZEntityBehaviourSelectorAttributes.InstantiateTarget))
            return new(Target, false);
        SceneObject parent =
            Attributes.HasFlag(ZEntityBehaviourSelectorAttributes.Root2D) ? world.UIRect.Object
            : Attributes.HasFlag(ZEntityBehaviourSelectorAttributes.RootSelf) ? Object
            : world.Object;
        SceneObject copy = Target.Object.Copy(parent);
        copy.SetActive(true);
        return new(copy.Get<T>()!, true);
    }
}
