namespace Zentor.Engine;

/// <summary>Fades, disables or lets the pointer through an object with all that is below it.</summary>
public sealed class CanvasGroup : Component
{
    private float _alpha = 1;
    private bool _blocksTouches = true;

    /// <summary>0 hides the picture only: the group still takes its room and the pointer.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value)
                return;
            _alpha = value;
            UiChanges.Mark();
        }
    }

    /// <summary>False disables the controls below, without changing their look; they still catch the pointer.</summary>
    public bool Interactable { get; set; } = true;

    public bool BlocksTouches
    {
        get => _blocksTouches;
        set
        {
            if (_blocksTouches == value)
                return;
            _blocksTouches = value;
            UiChanges.Mark();
        }
    }

    protected override void OnEnabled() => UiChanges.Mark();

    protected override void OnDisabled() => UiChanges.Mark();
}
