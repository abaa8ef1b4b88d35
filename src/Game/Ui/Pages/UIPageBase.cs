using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>One of the pages that take turns within a window: <see cref="PageTurns"/>. Unseen it is inactive.</summary>
public abstract class UIPageBase : Component
{
    private const float EnterSeconds = 0.2f, LeaveSeconds = 0.12f, SlideIn = 60;

    [FromTemplate] private readonly CanvasGroup _cg = null!;

    /// <summary>Plays "Enter", which has to bring the page's alpha up, and "Leave". Without it the page slides in and fades out.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _timelineCtrl = null;

    [FromTemplate(Optional = true)] private readonly UITabButton? _uiTabBtn = null;

    private Vector2? _rest;
    private int _turn; // a page that was hidden at once doesn't come in any more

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
            Log.Error(error, $"{this}, {nameof(OnLoad)}"); // seen all the same: the way back may stand on it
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

    /// <summary>At once and without <see cref="OnLeft"/>.</summary>
    public void HideForcibly()
    {
        _turn++;
        Object.SetActive(false);
        Vanish();
    }

    public void SetTabButtonOnClickAction(Action action) => _uiTabBtn?.SetOnClickAction(action);

    public void SetTabButtonActive(bool active) => _uiTabBtn?.SetTabActive(active);

    /// <summary>Fills the page each time before it is seen.</summary>
    protected virtual Task OnLoad() => Task.CompletedTask;

    protected virtual void OnEntered() { }

    protected virtual void OnLeft() { }

    private void Vanish() => (_cg.Alpha, _cg.Interactable) = (0, false);

    private Task SlideAndFade()
    {
        _rest ??= Rect.AnchoredPosition;
        Rect.AnchoredPosition = _rest.Value + new Vector2(SlideIn, 0);
        return Task.WhenAll(Rect.MoveTo(_rest.Value, EnterSeconds).Unscaled().Task, _cg.FadeTo(1, EnterSeconds).Unscaled().Task);
    }
}
