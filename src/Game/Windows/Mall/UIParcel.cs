using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A parcel that can be opened: the string is removed, then the paper falls.</summary>
public sealed class UIParcel : Component
{
    public const float StringSeconds = 0.35f, OpenSeconds = 0.6f;

    private const float PressSeconds = 0.32f;

    [FromTemplate] private readonly RectTransform _closed = null!;
    [FromTemplate] private readonly UIImage _box = null!;
    [FromTemplate] private readonly CanvasGroup _string = null!;
    [FromTemplate] private readonly UIImage _stringPicture = null!;
    [FromTemplate] private readonly SceneObject _open = null!;
    [FromTemplate] private readonly UIImage _openPicture = null!;

    /// <summary>The pieces of the paper.</summary>
    [FromTemplate] private readonly RectTransform[] _paper = null!;

    [FromTemplate] private readonly CanvasGroup _flash = null!;

    /// <summary>Position at which items appear.</summary>
    public Vector2 Mouth => _open.Rect.AnchoredPosition;

    /// <summary>Shows a closed parcel of this kind.</summary>
    public Task Assign(long gacha)
    {
        Tween.KillAll(this);
        foreach (RectTransform piece in _paper)
            piece.Object.SetActive(false);
        _flash.Alpha = 0;
        _string.Alpha = 1;
        _string.Transform.LocalPosition = Vector3.Zero;
        _string.Transform.LocalAngles = Vector3.Zero;
        _closed.Object.SetActive(true);
        _closed.LocalScale = Vector3.One;
        _open.SetActive(false);
        return Show(gacha, _box, _stringPicture, _openPicture);
    }

    /// <summary>Shows the pictures of a kind of parcel: the box, its string, and the open box.</summary>
    public static async Task Show(long gacha, UIImage box, UIImage tie, UIImage? open = null)
    {
        await ZUtility.Show(box, ZUtility.GetCachedSprite($"parcel/{gacha}", ""));
        await ZUtility.Show(tie, ZUtility.GetCachedSprite($"parcel/{gacha}-string", ""));
        if (open != null)
            await ZUtility.Show(open, ZUtility.GetCachedSprite($"parcel/{gacha}-open", ""));
    }

    public void Untie()
    {
        AudioManager.PlaySound("paper");
        _closed.LocalScale = new Vector3(0.96f, 1.03f, 1);
        _closed.ScaleTo(1, StringSeconds).Unscaled();
        _string.Transform.LocalMoveTo(new Vector3(90, -420, 0), StringSeconds).Ease(Ease.InQuad).Unscaled();
        _string.Transform.TurnTo(new Vector3(0, 0, -24), StringSeconds).Unscaled();
        _string.FadeTo(0, StringSeconds).Ease(Ease.InQuad).Unscaled();
    }

    /// <summary>Lets the parcel shake, for a stamp or for its contents.</summary>
    public void Press(float weight)
    {
        _closed.LocalScale = new Vector3(1 + 0.04f * weight, 1 - 0.06f * weight, 1);
        _closed.ScaleTo(1, PressSeconds).Unscaled();
    }

    public void Open()
    {
        _closed.Object.SetActive(false);
        _open.SetActive(true);
        _flash.Alpha = 1;
        _flash.FadeTo(0, OpenSeconds).Unscaled();
        for (int i = 0; i < _paper.Length; i++)
            Fall(_paper[i], (i + 0.5f) / _paper.Length);
    }

    /// <param name="place">Position of the piece, from left (0) to right (1).</param>
    private static void Fall(RectTransform piece, float place)
    {
        float way = 2 * place - 1;
        piece.Object.SetActive(true);
        piece.LocalPosition = new Vector3(240 * way, 0, 0);
        piece.LocalAngles = Vector3.Zero;
        piece.LocalMoveTo(new Vector3(620 * way, -900 + 200 * MathF.Abs(way), 0), 2 * OpenSeconds).Ease(Ease.InQuad).Unscaled();
        piece.TurnTo(new Vector3(0, 0, -300 * way), 2 * OpenSeconds).Unscaled();
    }
}
