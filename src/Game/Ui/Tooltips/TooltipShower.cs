using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Explains its element: a line during a press, a window after a tap.</summary>
public sealed class TooltipShower : Component, IPointerDown, IPointerUp, IBeginDrag, IDrag
{
    /// <summary>Longest tap in seconds of real time.</summary>
    private const double CLICK_INTERVAL = 0.3;

    /// <summary>Longest tap in pictures: on a busy machine a short click can take longer than the time above.</summary>
    private const int ClickFrames = 8;

    [FromTemplate(Optional = true)] private readonly long[] _stringIds = [];
    [FromTemplate] private long _windowDesignId = 0;
    [FromTemplate] private long _windowUnlockId = 0;

    private string _tip = "";
    private double _startTime;
    private int _startFrame;
    private bool _isSpeaking;

    /// <summary>Sets the lines of the tooltip.</summary>
    public void SetString(long[]? ids) => SetString(ids?.Select(LocalizationManager.Get).ToArray());

    public void SetString(long id) => SetString(LocalizationManager.Get(id));

    public void SetString(string str) => _tip = str;

    /// <inheritdoc cref="SetString(long[])"/>
    public void SetString(string[]? strs) => _tip = string.Join('\n', strs ?? []);

    /// <param name="designId">Item that the window explains; below 1 for no window.</param>
    /// <param name="unlockId">Number of the unlock whose hint the window shows; below 1 for none.</param>
    public void SetWindow(long designId, long unlockId)
    {
        _windowDesignId = designId;
        _windowUnlockId = unlockId;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_tip.Length > 0 && TooltipManager.Instance is { } manager)
        {
            _isSpeaking = true;
            manager.ShowFloatingTooltip(_tip, pointer.Position);
        }

        _startTime = Time.RealNow;
        _startFrame = Time.Frame;
    }

    /// <summary>In a list the drag scrolls, and the line would stay where the element was.</summary>
    public void OnBeginDrag(PointerEvent pointer)
    {
        if (Pointers.ReceiverOf<UIScrollView>(Object.Parent) is not { } list)
            return;
        FallSilent();
        if (pointer.Dragged == Object) // otherwise another component here has passed it on
            Pointers.PassDrag(pointer, list);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (_tip.Length > 0)
            TooltipManager.Instance?.SetFloatingPosition(pointer.Position, smooth: true);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        bool isTap = Time.RealNow - _startTime < CLICK_INTERVAL || Time.Frame - _startFrame <= ClickFrames;
        if (_isSpeaking && !isTap)
            pointer.PreventClick(); // the press was for the line, and not for a button below the element
        FallSilent();
        if (isTap && !pointer.IsDragged && !pointer.IsLeftover)
            ShowTooltipWindow();
    }

    protected override void OnCreated()
    {
        if (_stringIds.Length > 0)
            SetString(_stringIds);
    }

    /// <summary>Hides the line also when the element's window closes under the finger.</summary>
    protected override void OnDisabled() => FallSilent();

    private void FallSilent()
    {
        if (!_isSpeaking)
            return;
        _isSpeaking = false;
        if (TooltipManager.HasInstance()) // the manager may be gone when the program ends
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
