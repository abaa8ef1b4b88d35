using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A checkbox for a risk that the player has to accept. Hidden when there is no such risk.</summary>
public sealed class UICheck : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly SceneObject _goCheckSelected = null!;

    public UIButton Btn => _btn;

    /// <summary>True when it is shown and has to be checked.</summary>
    public bool IsActive => Object.ActiveSelf;

    public bool IsSelected { get; private set; }

    public void SetActive(bool active) => Object.SetActive(active);

    public void SetSelected(bool selected)
    {
        IsSelected = selected;
        _goCheckSelected.SetActive(selected);
    }
}
