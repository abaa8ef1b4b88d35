namespace Zentor.Game.Ui;

/// <summary>The animation with which a window closes.</summary>
public enum WindowCloseTypes
{
    /// <summary>No animation.</summary>
    None,
    ZoomOut,
    ToRight,
    ToLeft,
    ToUp,
    ToDown,
    FadeOut,
}
