namespace Zentor.Engine;

/// <summary>On or off. In a group one toggle is on at a time.</summary>
public class UIToggle : UIControl, IPointerClick
{
    private bool _on;

    /// <summary>Raises <see cref="Changed"/>, at once and only when the state changes.</summary>
    public bool IsOn
    {
        get => _on;
        set => Set(value, tell: true);
    }

    public TemplateEvent<bool> Changed { get; } = new();

    /// <summary>Seen while the toggle is on.</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Seen while it is off.</summary>
    public SceneObject? OffMark { get; set; }

    public UIToggleGroup? Group
    {
        get => field.OrNone() ?? Object.Parent?.GetInParents<UIToggleGroup>();
        set;
    }

    public void SetWithoutEvent(bool on) => Set(on, tell: false);

    public void OnPointerClick(PointerEvent pointer)
    {
        // The chosen one of a group can't be switched off, only another one on.
        if (IsInteractable && !(_on && Group is { AllowsNone: false }))
            IsOn = !_on;
    }

    protected override void OnCreated() => ShowMarks();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_on)
            Group?.Chosen(this, tell: true);
    }

    private void Set(bool on, bool tell)
    {
        if (_on == on)
            return;
        _on = on;
        if (Object == null)
            return; // the template says how it begins
        ShowMarks();
        if (on && IsRunning)
            Group?.Chosen(this, tell);
        if (tell)
            Changed.Raise(on);
    }

    private void ShowMarks()
    {
        Mark?.SetActive(_on);
        OffMark?.SetActive(!_on);
    }
}
