using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of components that scale effects together with their object.</summary>
public abstract class IEffectSizer : Component, ILateUpdateHandler
{
    public enum NotifyType
    {
        /// <summary>The sizes are the template's, times the scale.</summary>
        NO_ANIMATION,

        /// <summary>A timeline writes the sizes in each frame, and they are scaled each time.</summary>
        ANIMATION,
    }

    [FromTemplate] protected readonly NotifyType m_type = NotifyType.NO_ANIMATION;

    private float m_lastScale = 1;

    public void OnLateUpdateManaged()
    {
        Matrix4x4 world = Transform.LocalToWorld;
        float scale = new Vector3(world.M11, world.M12, world.M13).Length();
        if (m_type == NotifyType.NO_ANIMATION && scale == m_lastScale)
            return;
        m_lastScale = scale;
        DealSize(scale);
    }

    protected abstract void DealSize(float scale);

    protected abstract void Init();

    protected override void OnCreated() => Init();

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
