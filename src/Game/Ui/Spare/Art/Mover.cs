using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of components that move an object without end: their own, or the one that the template names.</summary>
public abstract class Mover : Component, IUpdateHandler
{
    [FromTemplate(Optional = true)] private readonly SceneObject? m_target = null;
    [FromTemplate] protected readonly Vector3 m_add = Vector3.Zero;

    public void OnUpdateManaged()
    {
        if ((m_target ?? Object) is { IsDestroyed: false } target && m_add != Vector3.Zero)
            Move(target.Transform);
    }

    protected abstract void Move(Transform target);

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
