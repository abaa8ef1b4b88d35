using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Game.BattleView;

/// <summary>Offers to go on after a defeat, for ten seconds of real time: the battle stands still meanwhile.</summary>
public sealed class ZBattleUIContinue : Component, IUpdated
{
    private const long ContinuesLeft = 809000040;

    [FromTemplate] private readonly UIText Counter = null!;
    [FromTemplate] private readonly UIText Remaining = null!;
    [FromTemplate] private readonly UIText Cost = null!;
    [FromTemplate] private readonly UIButton ContinueBtn = null!;
    [FromTemplate] private readonly SceneObject CostFrame = null!;
    [FromTemplate] private readonly SceneObject RemainFrame = null!;

    /// <summary>Runs out with the seconds.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage? _ring = null;

    private int _left;
    private int _seconds;
    private double _next = double.PositiveInfinity;

    [FromTemplate]
    public TemplateEvent OnCountdownFinished { get; } = new();

    /// <param name="cost">In stones; 0 is free and shows no price.</param>
    /// <param name="remaining">Continues left; below 0 nothing is said of them.</param>
    public void Assign(int seconds, int cost, int remaining)
    {
        ContinueBtn.Interactable = cost < 1 || ZClient.Account?.Stone >= cost; // nobody gets richer in the middle of a battle
        ZUtility.ShowCost(Cost, cost, ContinueBtn.Interactable);
        CostFrame.SetActive(cost > 0);
        RemainFrame.SetActive(remaining >= 0);
        Remaining.Text = $"{Texts.Get(ContinuesLeft)} <size=1.5em>{remaining}</size>";
        _left = _seconds = seconds;
        _next = Time.RealNow;
        Step();
    }

    public void StopCountdown() => _next = double.PositiveInfinity;

    public void Update()
    {
        if (_ring != null && _next < double.PositiveInfinity)
            _ring.FillAmount = (float)(_left + _next - Time.RealNow) / _seconds;
        if (Time.RealNow >= _next)
            Step();
    }

    private void Step()
    {
        if (_left <= 0)
        {
            StopCountdown();
            OnCountdownFinished.Raise();
            return;
        }

        _left--;
        _next++;
        Counter.Text = WholeNumbers.Text(_left);
    }
}
