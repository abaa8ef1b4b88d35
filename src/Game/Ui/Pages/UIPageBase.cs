using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A page of a window, switched by <see cref="PageTurns"/>. It is inactive while it is hidden.</summary>
public abstract class UIPageBase : Component
{
    public const float LeaveSeconds = 0.12f;
    private const float EnterSeconds = 0.2f, SlideIn = 60;

    [FromTemplate] private readonly CanvasGroup _cg = null!;

    /// <summary>Plays "Enter", which has to raise the page's alpha, and "Leave". Null: the page slides in and fades out.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _timelineCtrl = null;

    [FromTemplate(Optional = true)] private readonly UITabButton? _uiTabBtn = null;

    private Vector2? _rest;
    private int _turn; // counts the changes, so that a page that was hidden meanwhile doesn't come in

    public async Task Show()
    {
        int turn = ++_turn;
        Object.SetActive(true);
        Vanish();
        try
        {
            await OnLoad();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, $"{this}, {nameof(OnLoad)}"); // shown all the same, because it may have the only button back
        }

        if (turn != _turn || IsDestroyed)
            return;
        await (_timelineCtrl != null ? _timelineCtrl.Play("Enter") : SlideAndFade());
        if (turn != _turn || IsDestroyed)
            return;
        _cg.Interactable = true;
        OnEntered();
    }

    public async Task Hide()
    {
        int turn = ++_turn;
        _cg.Interactable = false;
        await (_timelineCtrl != null ? _timelineCtrl.Play("Leave") : _cg.FadeTo(0, LeaveSeconds).Unscaled().Task);
        if (turn != _turn || IsDestroyed)
            return;
        Object.SetActive(false);
        OnLeft();
    }

    /// <summary>Hides the page at once, without an animation and without <see cref="OnLeft"/>.</summary>
    public void HideForcibly()
    {
        _turn++;
        Object.SetActive(false);
        Vanish();
    }

    public void SetTabButtonOnClickAction(Action action) => _uiTabBtn?.SetOnClickAction(action);

    public void SetTabButtonActive(bool active) => _uiTabBtn?.SetTabActive(active);

    /// <summary>Fills the page. Called each time before it is shown.</summary>
    protected virtual Task OnLoad() => Task.CompletedTask;

    protected virtual void OnEntered() { }

    protected virtual void OnLeft() { }

    private void Vanish()
    {
        _cg.Alpha = 0;
        _cg.Interactable = false;
    }

    private Task SlideAndFade()
    {
        _rest ??= Rect.AnchoredPosition;
        Rect.AnchoredPosition = _rest.Value + new Vector2(SlideIn, 0);
        return Task.WhenAll(Rect.MoveTo(_rest.Value, EnterSeconds).Unscaled().Task, _cg.FadeTo(1, EnterSeconds).Unscaled().Task);
    }
}
