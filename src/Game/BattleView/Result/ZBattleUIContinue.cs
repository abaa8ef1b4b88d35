using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Game.BattleView;

/// <summary>Offers to continue after a defeat. The countdown runs in real time, because the battle is frozen meanwhile.</summary>
public sealed class ZBattleUIContinue : Component, IUpdated
{
    private const float FadeSeconds = 0.18f;

    /// <summary>Seconds until the answers are there and count. The offer comes up under the hand that was steering.</summary>
    private const float Notice = 1;

    private const long ContinuesLeft = ZDefine.LOCALIZATION_BATTLE_CONTINUE_REMAINING;

    [FromTemplate] private readonly UIText Counter = null!;
    [FromTemplate] private readonly UIText Remaining = null!;
    [FromTemplate] private readonly UIText Cost = null!;
    [FromTemplate] private readonly UIButton ContinueBtn = null!;
    [FromTemplate] private readonly SceneObject CostFrame = null!;
    [FromTemplate] private readonly SceneObject RemainFrame = null!;
    [FromTemplate] private readonly CanvasGroup _answers = null!;

    /// <summary>A ring that empties with the countdown.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage? _ring = null;

    private int _left;
    private int _seconds;
    private double _next = double.PositiveInfinity;

    /// <summary>True until the player or the countdown has decided.</summary>
    public bool IsOpen { get; private set; }

    [FromTemplate]
    public TemplateEvent OnCountdownFinished { get; } = new();

    /// <param name="cost">Price in stones; 0 is free and hides the price.</param>
    /// <param name="remaining">Number of continues that are left; below 0 the text is hidden.</param>
    public void Assign(int seconds, int cost, int remaining)
    {
        IsOpen = true;
        // Checked once: the player's stones can't change during a battle.
        ContinueBtn.Interactable = cost < 1 || ZClient.Account?.Stone >= cost;
        ZUtility.ShowCost(Cost, cost, ContinueBtn.Interactable);
        CostFrame.SetActive(cost > 0);
        RemainFrame.SetActive(remaining >= 0);
        Remaining.Text = $"{Texts.Get(ContinuesLeft)} <size=1.5em>{remaining}</size>";
        _left = _seconds = seconds;
        _next = Time.RealNow;
        Step();
        _answers.Interactable = false;
        _answers.Alpha = 0;
        _answers.FadeTo(1, Notice).Ease(Ease.InCubic).Unscaled().OnComplete(() => _answers.Interactable = true);
    }

    /// <summary>
    /// Ends the offer. It fades while the next panel appears, and mostly at the end, so that the battle doesn't light up between them.
    /// </summary>
    public void Close()
    {
        IsOpen = false;
        StopCountdown();
        CanvasGroup group = Object.GetOrAdd<CanvasGroup>();
        group.BlocksTouches = false;
        group.FadeTo(0, FadeSeconds).Ease(Ease.InCubic).Unscaled().OnComplete(() =>
        {
            Object.SetActive(false);
            group.BlocksTouches = true;
        });
    }

    public void Update()
    {
        if (!Device.HasFocus)
            _next += Time.RealDelta; // the offer waits while the player uses another program
        if (_ring != null && _next < double.PositiveInfinity)
            _ring.FillAmount = (float)(_left + _next - Time.RealNow) / _seconds;
        if (Time.RealNow >= _next)
            Step();
    }

    protected override void OnEnabled() => Pointers.AnyDown += OnAnyDown;

    protected override void OnDisabled() => Pointers.AnyDown -= OnAnyDown;

    /// <summary>Whoever steers holds the press, and lets go only when they see the offer. That is no click either.</summary>
    private void OnAnyDown(PointerEvent pointer)
    {
        if (!_answers.Interactable)
            pointer.PreventClick();
    }

    private void StopCountdown() => _next = double.PositiveInfinity;

    private void Step()
    {
        if (_left <= 0)
        {
            StopCountdown();
            OnCountdownFinished.Raise();
            return;
        }

        _left--;
        _next = Math.Max(_next, Time.RealNow - 1) + 1; // a night's sleep of the computer counts as one second
        Counter.Text = WholeNumbers.Text(_left);
    }
}
