namespace Zentor.Game.Ui;

/// <summary>The animation with which a window opens.</summary>
public enum WindowOpenTypes
{
    /// <summary>No animation.</summary>
    None,
    ZoomIn,
    FromRight,
    FromLeft,
    FromUp,
    FromDown,
    FadeIn,
}
