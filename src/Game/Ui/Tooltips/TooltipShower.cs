using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Makes a thing explain itself: a line while a finger rests on it, a window after a tap.</summary>
public sealed class TooltipShower : Component, IPointerDown, IPointerUp, IDrag
{
    /// <summary>Seconds of real time; a longer press is no tap.</summary>
    private const double CLICK_INTERVAL = 0.3;

    /// <summary>So few pictures are a tap, however long a busy machine takes for them.</summary>
    private const int ClickFrames = 8;

    [FromTemplate(Optional = true)] private readonly long[] _stringIds = [];
    [FromTemplate] private long _windowDesignId = 0;
    [FromTemplate] private long _windowUnlockId = 0;

    private string _tip = "";
    private double _startTime;
    private int _startFrame;
    private bool _isSpeaking;

    /// <summary>The texts one below the other.</summary>
    public void SetString(long[]? ids) => SetString(ids?.Select(LocalizationManager.Get).ToArray());

    public void SetString(long id) => SetString(LocalizationManager.Get(id));

    public void SetString(string str) => _tip = str;

    /// <inheritdoc cref="SetString(long[])"/>
    public void SetString(string[]? strs) => _tip = string.Join('\n', strs ?? []);

    /// <param name="designId">Below 1 for no window.</param>
    /// <param name="unlockId">Whose hint it shows; below 1 for none.</param>
    public void SetWindow(long designId, long unlockId) => (_windowDesignId, _windowUnlockId) = (designId, unlockId);

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_tip.Length > 0 && TooltipManager.Instance is { } manager)
        {
            _isSpeaking = true;
            manager.ShowFloatingTooltip(_tip, pointer.Position);
        }

        (_startTime, _startFrame) = (Time.RealNow, Time.Frame);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (_tip.Length > 0)
            TooltipManager.Instance?.SetFloatingPosition(pointer.Position, smooth: true);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        FallSilent();
        if (!pointer.IsDragged && (Time.RealNow - _startTime < CLICK_INTERVAL || Time.Frame - _startFrame <= ClickFrames))
            ShowTooltipWindow();
    }

    protected override void OnCreated()
    {
        if (_stringIds.Length > 0)
            SetString(_stringIds);
    }

    /// <summary>Its window may close under the finger, which is lifted elsewhere then.</summary>
    protected override void OnDisabled() => FallSilent();

    private void FallSilent()
    {
        if (!_isSpeaking)
            return;
        _isSpeaking = false;
        if (TooltipManager.HasInstance()) // not when the program ends under a finger
            TooltipManager.Instance!.HideFloatingTooltip();
    }

    private void ShowTooltipWindow()
    {
        if (_windowDesignId < 1 || TooltipManager.Instance is not { } manager)
            return;
        manager.ShowWindowTooltip(_windowDesignId);
        if (_windowUnlockId > 0)
            manager.SetUnlock(_windowUnlockId);
    }
}
