/*
 * Plays the "Enter" and "Leave" timelines in turn, with a pause after each, until the object is
 * disabled.
 */
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft that flies past at random intervals.</summary>
public sealed class UIModelLobby : Component
{
    [FromTemplate] private readonly TimelineController _timelineCtrl = null!;

    /// <summary>Limits of the interval in seconds. The upper one is excluded.</summary>
    [FromTemplate] private readonly int _randomTimeMin = 5;
    [FromTemplate] private readonly int _randomTimeMax = 10;

    protected override void OnEnabled() => StartAircraftPerformance(Disabled).Forget();

    /// <summary>
    /// Play isn't given the token, so the timeline has to be stopped here.
    /// </summary>
    protected override void OnDisabled() => _timelineCtrl.Stop(completeTimeline: false);

    private async Task StartAircraftPerformance(CancellationToken hidden)
    {
        for (bool enters = true; !hidden.IsCancellationRequested; enters = !enters)
        {
            await _timelineCtrl.Play(enters ? "Enter" : "Leave");
            // Limits of 5 and 10 give 5 to 9 whole seconds. Limits that are equal or reversed give
            // the lower field's value.
            await Wait.Seconds(
                _randomTimeMin < _randomTimeMax ? Random.Shared.Next(_randomTimeMin, _randomTimeMax) : _randomTimeMin, hidden);
        }
    }
}
