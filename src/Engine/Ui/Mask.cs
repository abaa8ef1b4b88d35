namespace Zentor.Engine;

/// <summary>Nothing below the object is seen or touched outside its rectangle.</summary>
public sealed class Mask : Component
{
    /// <summary>Lets shadows and halos at the edge show.</summary>
    public float Margin { get; set; }

    protected override void OnEnabled() => UiChanges.Mark();

    protected override void OnDisabled() => UiChanges.Mark();
}
