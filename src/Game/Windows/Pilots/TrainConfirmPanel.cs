/*
 * A subclass shows its question with ZoomIn, and both buttons end in Close, the confirm button
 * only after it has run the subclass's Confirm.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Base of questions within a page.</summary>
public abstract class TrainConfirmPanel : Component
{
    private const float ZoomSeconds = 0.15f;

    [FromTemplate] private readonly SceneObject _goContentRoot = null!;
    [FromTemplate] private readonly UIButton _buttonCancel = null!;
    [FromTemplate] private readonly UIButton _buttonConfirm = null!;

    public void Close()
    {
        // Ends a zoom-in that is still running on the same scale. The object is switched off only
        // after shrinking, so the zoom stays visible.
        Tween.KillAll(_goContentRoot.Transform);
        _goContentRoot.Transform.ScaleTo(0, ZoomSeconds).Unscaled().OnComplete(() => Object.SetActive(false));
    }

    protected void ZoomIn()
    {
        Object.SetActive(true);
        // Ends a closing zoom, whose completion would otherwise switch the reopened question off.
        Tween.KillAll(_goContentRoot.Transform);
        _goContentRoot.Transform.LocalScale = System.Numerics.Vector3.Zero;
        _goContentRoot.Transform.ScaleTo(1, ZoomSeconds).Unscaled();
    }

    /// <summary>Called when the player has confirmed.</summary>
    protected virtual void Confirm() { }

    protected override void OnCreated()
    {
        _buttonCancel.Click.Add(Close);
        _buttonConfirm.Click.Add(() =>
        {
            Confirm();
            Close();
        });
    }
}
