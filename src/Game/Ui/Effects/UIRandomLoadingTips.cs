using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Game.Ui;

/// <summary>
/// Shows a random tip for the player's level each time it is enabled, but not the last one again. It appears only when loading takes a
/// moment, and then stays until it was read or the player presses a button.
/// </summary>
public sealed class UIRandomLoadingTips : Component, IUpdateHandler
{
    private const float AppearsAfter = 1, ReadSeconds = 3.2f, FadeSeconds = 0.2f;

    [FromTemplate] private readonly CanvasGroup _group = null!;
    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly UIText _title = null!;

    private float _seconds; // since it was enabled
    private bool _isRead;
    private long _tip;
    private long _lastSeen;

    /// <summary>True while the loading panel should stay for the tip.</summary>
    public bool IsBeingRead => Object.ActiveInHierarchy && !_isRead && _seconds is > AppearsAfter and < AppearsAfter + ReadSeconds;

    /// <summary>
    /// Called when the module is loaded. The panel may stay for another moment, in which nobody could read a tip that appears only now.
    /// </summary>
    public void StayAway()
    {
        if (_seconds <= AppearsAfter)
            _seconds = float.NegativeInfinity; // until it is enabled again
    }

    protected override void OnEnabled()
    {
        _seconds = _group.Alpha = 0;
        _isRead = false;
        UpdateManager.Add(this);
        showTips();
    }

    protected override void OnDisabled() => UpdateManager.Remove(this);

    public void OnUpdateManaged()
    {
        _seconds += Time.RealDelta;
        _group.Alpha = Math.Clamp((_seconds - AppearsAfter) / FadeSeconds, 0, 1);
        if (_seconds > AppearsAfter)
            _lastSeen = _tip;
        _isRead |= _seconds > AppearsAfter && Input.Events.Any(what => what.Kind is InputKind.PointerDown or InputKind.KeyDown);
    }

    private void showTips()
    {
        GameConfiguration tips = Configuration.ResolveConfiguration<GameConfiguration>() ?? new GameConfiguration();
        int level = ZClient.Account?.Level ?? 0;
        // Above the last level band the tips of the first band are used again.
        (long text, int count, long title) = level switch
        {
            _ when level <= tips.loadingTipsStringLevel1 =>
                (tips.loadingTipsStringStart1, tips.loadingTipsStringCount1, tips.loadingTipsTitleStart1),
            _ when level <= tips.loadingTipsStringLevel2 =>
                (tips.loadingTipsStringStart2, tips.loadingTipsStringCount2, tips.loadingTipsTitleStart2),
            _ when level <= tips.loadingTipsStringLevel3 =>
                (tips.loadingTipsStringStart3, tips.loadingTipsStringCount3, tips.loadingTipsTitleStart3),
            _ => (tips.loadingTipsStringStart1, tips.loadingTipsStringCount1, tips.loadingTipsTitleStart1),
        };
        if (count < 1)
        {
            Object.SetActive(false);
            return;
        }

        int chosen = Random.Shared.Next(count);
        if (text + chosen == _lastSeen && count > 1)
            chosen = (chosen + Random.Shared.Next(1, count)) % count;
        _tip = text + chosen;
        _text.Text = LocalizationManager.Get(_tip);
        _title.Text = LocalizationManager.Get(title + chosen);
    }
}
