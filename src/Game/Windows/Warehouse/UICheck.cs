using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A box to tick, for a risk that the player has to have seen. Without the risk there is no box.</summary>
public sealed class UICheck : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly SceneObject _goCheckSelected = null!;

    public UIButton Btn => _btn;

    /// <summary>It is there, and has to be ticked.</summary>
    public bool IsActive => Object.ActiveSelf;

    public bool IsSelected { get; private set; }

    public void SetActive(bool active) => Object.SetActive(active);

    public void SetSelected(bool selected)
    {
        IsSelected = selected;
        _goCheckSelected.SetActive(selected);
    }
}
