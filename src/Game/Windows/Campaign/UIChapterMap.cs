using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// The map of a chapter with its stops. It moves until the chosen one lies near the middle, and tells when the player moves
/// it.
/// </summary>
public sealed class UIChapterMap : Component
{
    [FromTemplate] private readonly QVScrollRect _scrollRect = null!;
    [FromTemplate] private readonly RectTransform _viewBound = null!;
    [FromTemplate] private readonly RectTransform _contentBound = null!;

    /// <summary>Take the difficulty's colour.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage[] _difficultyEffectImages = [];

    /// <summary>Seconds that a move takes.</summary>
    [FromTemplate] private readonly float _interpolation = 0.4f;

    /// <summary>The system unlocks that stand before Hard and Expert.</summary>
    [FromTemplate] private readonly long[] _difficultySystemUnlockID = [];

    /// <summary>The first stop: the others follow from it.</summary>
    [FromTemplate] private readonly UIStageItem _entryStageItem = null!;

    /// <summary>The land behind: its eye turns with the map.</summary>
    [FromTemplate(Optional = true)] private readonly Outlook? _outlook = null;

    /// <summary>Flies to whatever stop is chosen.</summary>
    [FromTemplate(Optional = true)] private readonly RectTransform? _leader = null;

    /// <summary>Hides the mark of whoever stood at the end of the way, once they are friends.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _peace = null;

    private Action? _onBeginDragAction;
    private bool _ignoreValueChange;
    private bool _selectingItem;
    private int _focusRun;
    private Tween? _tweenHorizontal;
    private Tween? _tweenVertical;
    private Tween? _flight;

    public IReadOnlyList<long> DifficultySystemUnlockID => _difficultySystemUnlockID;

    public UIStageItem EntryStageItem => _entryStageItem;

    public void FocusOnStageItem(UIStageItem? item)
    {
        if (item == null)
            return;
        _selectingItem = true;
        Vector2 place = item.Rect.AnchoredPosition;
        PlayFocus(GetHorizontalNormalizedPosition(place.X), GetVerticalNormalizedPosition(place.Y));
        FlyTo(place, item.Rect.LocalScale.X, item.NextStage?.Rect.AnchoredPosition.X > place.X);
    }

    /// <param name="distance">From the middle of the map.</param>
    public float GetHorizontalNormalizedPosition(float distance) => Normalized(_contentBound.Width, _viewBound.Width, distance);

    /// <inheritdoc cref="GetHorizontalNormalizedPosition"/>
    public float GetVerticalNormalizedPosition(float distance) => Normalized(_contentBound.Height, _viewBound.Height, distance);

    public void StopFocus()
    {
        _tweenHorizontal?.Kill();
        _tweenVertical?.Kill();
        _ignoreValueChange = false;
    }

    public bool IsFocusAnimating() => _tweenHorizontal is { IsActive: true } || _tweenVertical is { IsActive: true };

    /// <param name="difficulty">1 to 3.</param>
    public void SetDifficulty(int difficulty)
    {
        Colour colour = GameTools.GetConfiguration<GameConfiguration>()!.difficultyColor[difficulty - 1];
        foreach (UIImage image in _difficultyEffectImages)
            image.Colour = colour.SetAlpha(image.Colour.A);
    }

    /// <summary>In the land behind, "Guest" then takes the place of "Guard".</summary>
    public void ShowPeace(bool made)
    {
        if (_peace == null)
            return;
        _peace.SetActive(made);
        _outlook?.World?.Find("Guard")?.SetActive(!made);
        _outlook?.World?.Find("Guest")?.SetActive(made);
    }

    public void SetOnBeginDragAction(Action? action) => _onBeginDragAction = action;

    /// <summary>The player's own move, by finger or wheel.</summary>
    [BoundInTemplate]
    public void OnScrollBeginDrag()
    {
        StopFocus();
        LeaveItem();
    }

    protected override void OnCreated() => _scrollRect.Changed.Add(OnMoved);

    protected override void OnDestroyed() => _scrollRect.Changed.Remove(OnMoved);

    private static float Normalized(float content, float view, float distance) => content > view ? ((content - view) / 2 + distance) / (content - view) : 0.5f;

    /// <summary>No further than the map reaches: beside it lies nothing.</summary>
    private void PlayFocus(float horizontal, float vertical)
    {
        StopFocus();
        _ignoreValueChange = true;
        int run = ++_focusRun;
        _tweenHorizontal = Tween.To(() => _scrollRect.HorizontalPosition, value => _scrollRect.HorizontalPosition = value, Math.Clamp(horizontal, 0, 1), _interpolation, this).Unscaled();
        _tweenVertical = Tween.To(() => _scrollRect.VerticalPosition, value => _scrollRect.VerticalPosition = value, Math.Clamp(vertical, 0, 1), _interpolation, this).Unscaled()
            .OnComplete(() => HearMovesAgain(run).Forget());
    }

    private async Task HearMovesAgain(int run)
    {
        await Wait.NextFrame(Destroyed);
        if (run == _focusRun)
            _ignoreValueChange = false;
    }

    private void OnMoved(Vector2 position)
    {
        _outlook?.Look(_contentBound.AnchoredPosition);
        if (!_ignoreValueChange)
            LeaveItem();
    }

    private void LeaveItem()
    {
        if (!_selectingItem)
            return;
        _selectingItem = false;
        _onBeginDragAction?.Invoke();
    }

    /// <param name="left">The way on leads to the right, and the stop at its end stays free.</param>
    private void FlyTo(Vector2 place, float scale, bool left)
    {
        if (_leader == null)
            return;
        _flight?.Kill();
        Vector2 from = _leader.AnchoredPosition, to = place + new Vector2(left ? -92 : 92, 66) * scale;
        float size = _leader.LocalScale.X;
        _flight = Tween.To(() => 0f, share =>
        {
            _leader.AnchoredPosition = Vector2.Mix(from, to, share);
            _leader.LocalScale = new Vector3(size + (scale - size) * share);
        }, 1f, _interpolation * 1.5f, this).Ease(Ease.InOutSine).Unscaled();
    }
}
