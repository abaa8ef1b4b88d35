/*
 * Marks itself on a tap and reports its index through the callback. It knows nothing of the other
 * rows, so the owner has to unmark them with Assign(false).
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A row that can be chosen. The chosen one takes no taps.</summary>
public sealed class UIOptionGameSettingItem : Component
{
    [FromTemplate] private readonly UIText _titleText = null!;
    [FromTemplate] private readonly SceneObject _chosen = null!;

    private long _buttonIndex;
    private Action<long>? _onClickAction;

    public bool IsButtonPressed { get; private set; }

    public void Assign(string label) => _titleText.Text = label;

    public void Assign(bool pressed)
    {
        IsButtonPressed = pressed;
        _chosen.SetActive(pressed);
    }

    public void SetOnClickAction(long index, Action<long> action)
    {
        _buttonIndex = index;
        _onClickAction = action;
    }

    [BoundInTemplate]
    public void ButtonOnClick()
    {
        if (IsButtonPressed)
            return;
        // Marked before the callback, so that an owner which sets the marks of its rows there has
        // the last word.
        Assign(pressed: true);
        _onClickAction?.Invoke(_buttonIndex);
    }
}
