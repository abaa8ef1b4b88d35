using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The map of a chapter with its stops. It scrolls to the selected stop, and raises an event when the player moves it.</summary>
public sealed class UIChapterMap : Component
{
    [FromTemplate] private readonly QVScrollRect _scrollRect = null!;
    [FromTemplate] private readonly RectTransform _viewBound = null!;
    [FromTemplate] private readonly RectTransform _contentBound = null!;

    /// <summary>Images that get the difficulty's colour.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage[] _difficultyEffectImages = [];

    /// <summary>Particles that begin in the difficulty's colour.</summary>
    [FromTemplate(Optional = true)] private readonly Particles[] _difficultyEffectParticles = [];

    /// <summary>Seconds that a move takes.</summary>
    [FromTemplate] private readonly float _interpolation = 0.4f;

    /// <summary>Unlocks of Hard and Expert.</summary>
    [FromTemplate] private readonly long[] _difficultySystemUnlockID = [];

    /// <summary>The first stop. It refers to the next one, and so on.</summary>
    [FromTemplate] private readonly UIStageItem _entryStageItem = null!;

    /// <summary>The landscape behind the map. Its camera turns with the map.</summary>
    [FromTemplate(Optional = true)] private readonly Outlook? _outlook = null;

    /// <summary>An aircraft that flies to the selected stop.</summary>
    [FromTemplate(Optional = true)] private readonly RectTransform? _leader = null;

    /// <summary>Hides the mark of the boss when it has become a friend.</summary>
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

    /// <param name="distance">Distance from the middle of the map.</param>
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
        foreach (Particles particles in _difficultyEffectParticles)
            particles.ColourFrom = colour.SetAlpha(particles.ColourFrom.A);
    }

    /// <summary>Replaces the object "Guard" in the landscape by "Guest".</summary>
    public void ShowPeace(bool made)
    {
        if (_peace == null)
            return;
        _peace.SetActive(made);
        _outlook?.World?.Find("Guard")?.SetActive(!made);
        _outlook?.World?.Find("Guest")?.SetActive(made);
    }

    public void SetOnBeginDragAction(Action? action) => _onBeginDragAction = action;

    /// <summary>Called when the player moves the map by finger or wheel.</summary>
    [BoundInTemplate]
    public void OnScrollBeginDrag()
    {
        StopFocus();
        LeaveItem();
    }

    protected override void OnCreated() => _scrollRect.Changed.Add(OnMoved);

    protected override void OnDestroyed() => _scrollRect.Changed.Remove(OnMoved);

    private static float Normalized(float content, float view, float distance) =>
        content > view ? ((content - view) / 2 + distance) / (content - view) : 0.5f;

    /// <summary>Scrolls to a position, within the map's edges.</summary>
    private void PlayFocus(float horizontal, float vertical)
    {
        StopFocus();
        _ignoreValueChange = true;
        int run = ++_focusRun;
        _tweenHorizontal = Tween.To(() => _scrollRect.HorizontalPosition,
            value => _scrollRect.HorizontalPosition = value, Math.Clamp(horizontal, 0, 1), _interpolation, this).Unscaled();
        _tweenVertical = Tween.To(() => _scrollRect.VerticalPosition,
            value => _scrollRect.VerticalPosition = value, Math.Clamp(vertical, 0, 1), _interpolation, this).Unscaled()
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

    /// <param name="left">True when the way on leads to the right, so that the next stop isn't covered.</param>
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
