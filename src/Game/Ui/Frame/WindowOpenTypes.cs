namespace Zentor.Game.Ui;

/// <summary>From where a window's content comes.</summary>
public enum WindowOpenTypes
{
    /// <summary>It is there at once.</summary>
    None,
    ZoomIn,
    FromRight,
    FromLeft,
    FromUp,
    FromDown,
    FadeIn,
}
