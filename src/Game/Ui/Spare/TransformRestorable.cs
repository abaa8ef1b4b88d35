using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Moves its object to another parent for a while, and puts it back exactly as it was.</summary>
public sealed class TransformRestorable : Component
{
    private SceneObject? m_RestoreParent;
    private Vector3 m_RestorePosition;
    private Vector3 m_RestoreScale;
    private Quaternion m_RestoreRotation;
    private int m_RestoreSiblingIndex;
    private Vector2 m_SizeDelta;

    /// <summary>Changes the parent. The object stays at the same place on the screen.</summary>
    public void StoreAndSetParent(SceneObject parentToChange)
    {
        m_RestoreParent = Object.Parent;
        m_RestorePosition = Transform.LocalPosition;
        m_RestoreScale = Transform.LocalScale;
        m_RestoreRotation = Transform.LocalRotation;
        m_RestoreSiblingIndex = Object.SiblingIndex;
        if (Transform is RectTransform rect)
            m_SizeDelta = rect.SizeDelta;
        Object.SetParent(parentToChange, keepWorldPlace: true);
    }

    public void RestoreAndDestroy()
    {
        Object.SetParent(m_RestoreParent);
        Object.SiblingIndex = m_RestoreSiblingIndex;
        if (Transform is RectTransform rect)
            rect.SizeDelta = m_SizeDelta;
        Transform.LocalPosition = m_RestorePosition;
        Transform.LocalRotation = m_RestoreRotation;
        Transform.LocalScale = m_RestoreScale;
        DestroyComponent();
    }
}
