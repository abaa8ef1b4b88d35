namespace Zentor.Game.Ui;

/// <summary>Where a window's content goes.</summary>
public enum WindowCloseTypes
{
    /// <summary>It is gone at once.</summary>
    None,
    ZoomOut,
    ToRight,
    ToLeft,
    ToUp,
    ToDown,
    FadeOut,
}
