/*
 * Zooms a question in and out by the scale of its content. Show sets the message and zooms in;
 * Close and both buttons zoom out, and the object is switched off at the end.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A question within a page about a promotion. The page handles the answer.</summary>
public sealed class UIApplyPromotionConfirm : Component
{
    private const float ZoomSeconds = 0.15f;

    [FromTemplate] private readonly RectTransform _goContentRoot = null!;
    [FromTemplate] private readonly UIButton _buttonCancel = null!;
    [FromTemplate] private readonly UIButton _buttonConfirm = null!;
    [FromTemplate] private readonly UIText _message = null!;

    public void Show(string message)
    {
        _message.Text = message;
        PlayZoomIn();
    }

    public void Close() => PlayZoomOut();

    public void PlayZoomIn()
    {
        Object.SetActive(true);
        Zoom(0, 1);
    }

    /// <summary>
    /// Switched off only on completion, since the shrinking would not be seen on an inactive
    /// object.
    /// </summary>
    public void PlayZoomOut() => Zoom(1, 0).OnComplete(() => Object.SetActive(false));

    protected override void OnCreated()
    {
        _buttonCancel.Click.Add(PlayZoomOut);
        _buttonConfirm.Click.Add(PlayZoomOut);
    }

    private Tween Zoom(float from, float to)
    {
        // Ends a running zoom, so that two don't drive the same scale. The new one starts at its
        // full from value, even if the old one was halfway.
        Tween.KillAll(_goContentRoot);
        _goContentRoot.LocalScale = new Vector3(from);
        return _goContentRoot.ScaleTo(to, ZoomSeconds);
    }
}
