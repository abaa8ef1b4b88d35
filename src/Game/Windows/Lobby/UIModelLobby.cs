using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft that comes, stays away for a while, and comes again.</summary>
public sealed class UIModelLobby : Component
{
    [FromTemplate] private readonly TimelineController _timelineCtrl = null!;

    /// <summary>Seconds; the upper bound isn't reached.</summary>
    [FromTemplate] private readonly int _randomTimeMin = 5;
    [FromTemplate] private readonly int _randomTimeMax = 10;

    protected override void OnEnabled() => StartAircraftPerformance(Disabled).Forget();

    protected override void OnDisabled() => _timelineCtrl.Stop(completeTimeline: false);

    private async Task StartAircraftPerformance(CancellationToken hidden)
    {
        for (bool enters = true; !hidden.IsCancellationRequested; enters = !enters)
        {
            await _timelineCtrl.Play(enters ? "Enter" : "Leave");
            await Wait.Seconds(_randomTimeMin < _randomTimeMax ? Random.Shared.Next(_randomTimeMin, _randomTimeMax) : _randomTimeMin, hidden);
        }
    }
}
