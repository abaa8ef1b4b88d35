using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>An arrow that shows where to tap. It points up, and can be turned.</summary>
public sealed class UIPointer : Component, IUpdated
{
    [FromTemplate] private readonly RectTransform m_AnimateRoot = null!;
    [FromTemplate] private readonly UIImage m_Image = null!;
    [FromTemplate] private readonly TimelineDirector m_Director = null!;

    private static int _shown;

    /// <summary>True while a pointer asks the player to tap.</summary>
    public static bool IsAnyShown => _shown > 0;

    /// <summary>The part that moves to and fro. The picture is below it.</summary>
    public RectTransform RectTransform => m_AnimateRoot;

    public UIImage Image => m_Image;

    public TimelineDirector Director => m_Director;

    /// <summary>The object to tap; null for a mere place.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Calculates the pointer's position from the target's area, because the target may still grow.</summary>
    public Func<Area, Vector2>? Place { get; set; }

    /// <summary>Frame around the target. It is removed with the pointer.</summary>
    public SceneObject? Frame { get; set; }

    /// <summary>Objects that are hidden while the pointer is shown. They would be half in the light and half in the dark.</summary>
    public SceneObject[] Hidden { get; set; } = [];

    protected override void OnEnabled() => _shown++;

    protected override void OnDisabled() => _shown--;

    public void Update()
    {
        if (Place == null || !Target.Exists() || !Target.ActiveInHierarchy)
            return;
        Area area = ClickableMask.Instance!.AreaOf(Target);
        Rect.AnchoredPosition = Place(area);
        if (Frame.Exists())
        {
            Frame.Rect.AnchoredPosition = area.Centre;
            Frame.Rect.SizeDelta = area.Size;
        }
    }

    public void Show(bool isShown)
    {
        Object.SetActive(isShown);
        Frame?.SetActive(isShown);
    }
}
