using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Shows where to tap. It points up; whoever places it turns it.</summary>
public sealed class UIPointer : Component
{
    [FromTemplate] private readonly RectTransform m_AnimateRoot = null!;
    [FromTemplate] private readonly UIImage m_Image = null!;
    [FromTemplate] private readonly TimelineDirector m_Director = null!;

    private static int _shown;

    /// <summary>Whether the player is told to tap something just now.</summary>
    public static bool IsAnyShown => _shown > 0;

    /// <summary>What bobs. The picture hangs below it.</summary>
    public RectTransform RectTransform => m_AnimateRoot;

    public UIImage Image => m_Image;

    public TimelineDirector Director => m_Director;

    /// <summary>What it wants to be tapped, when it is more than a place.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Lies around the target, and goes with the pointer.</summary>
    public SceneObject? Frame { get; set; }

    /// <summary>Hidden while it points: half in the light and half in the dark they would look torn.</summary>
    public SceneObject[] Hidden { get; set; } = [];

    protected override void OnEnabled() => _shown++;

    protected override void OnDisabled() => _shown--;

    public void Show(bool isShown)
    {
        Object.SetActive(isShown);
        Frame?.SetActive(isShown);
    }
}
