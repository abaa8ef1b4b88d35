using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.Ui;

/// <summary>
/// Hides the lobby's page and the windows below a window that fills the screen, so that they aren't drawn. They take no touches either: an
/// outer window lies above an inner one that was opened from it, and would catch them.
/// </summary>
internal sealed class HiddenWindows
{
    private const float FadeSeconds = 0.15f;

    private readonly List<Hidden> _hidden = [];

    public bool Contains(UIGenericWindow window) => _hidden.Exists(hidden => hidden.Group.Object == window.Object);

    public void HideBelow(UIGenericWindow window, IEnumerable<UIGenericWindow> opened)
    {
        ShowBelow(window);
        foreach (SceneObject below in Below(window, opened).ToArray())
        {
            CanvasGroup group = below.GetOrAdd<CanvasGroup>();
            int first = _hidden.FindIndex(hidden => hidden.Group == group);
            _hidden.Add(new(window, group, first >= 0 ? _hidden[first].Alpha : group.Alpha));
            if (window.OpensAtOnce)
                group.Alpha = 0; // after a dark screen the page would shine through for a moment
            else
                group.FadeTo(0, FadeSeconds).Unscaled(); // an outer window still covers the new one, and would vanish with a jolt
            group.BlocksTouches = false;
        }
    }

    /// <summary>Shows what this window has hidden, except what another open window hides, too. Windows can close in any order.</summary>
    public void ShowBelow(UIGenericWindow window)
    {
        foreach (Hidden hidden in _hidden.FindAll(hidden => hidden.By == window))
            Uncover(hidden);
    }

    /// <summary>Shows a window that is opened again and comes to the top.</summary>
    public void Show(UIGenericWindow window)
    {
        foreach (Hidden hidden in _hidden.FindAll(hidden => hidden.Group.Object == window.Object))
            Uncover(hidden);
    }

    private void Uncover(Hidden hidden)
    {
        _hidden.Remove(hidden);
        if (!hidden.Group.Exists() || _hidden.Exists(other => other.Group == hidden.Group))
            return;
        Tween.KillAll(hidden.Group);
        hidden.Group.BlocksTouches = true;
        bool closes = hidden.Group.Object.Get<UIGenericWindow>() is { } window && (window.Closing || !window.Object.ActiveSelf);
        // When the page changes, all windows close; this one is seen again at its next opening.
        hidden.Group.Alpha = closes ? 0 : hidden.Alpha;
    }

    private static IEnumerable<SceneObject> Below(UIGenericWindow window, IEnumerable<UIGenericWindow> opened)
    {
        if (ZLobbyModule.Instance is { } lobby)
        {
            yield return lobby.Pages;
            if (window.Type == WindowTypes.Outer)
                foreach (SceneObject bar in lobby.Bars)
                    yield return bar;
        }

        foreach (UIGenericWindow other in opened)
            if (other != window && other is not UIFloatingWindow) // lies over the bar above, and may say something new meanwhile
                yield return other.Object;
    }

    private sealed record Hidden(UIGenericWindow By, CanvasGroup Group, float Alpha);
}
