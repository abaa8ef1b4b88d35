/*
 * When a toggle reports itself through Chosen, switches off the others whose Group is this one,
 * searching below anew each time instead of keeping a list.
 */
namespace Zentor.Engine;

/// <summary>Lets one of the toggles below be on.</summary>
public sealed class UIToggleGroup : Component
{
    public bool AllowsNone { get; set; }

    /// <summary>The toggle that is on.</summary>
    public UIToggle? Current => Object.AllBelow<UIToggle>(includeInactive: true).Find(toggle => toggle.IsOn && toggle.Group == this);

    internal void Chosen(UIToggle chosen, bool tell)
    {
        foreach (UIToggle other in Object.AllBelow<UIToggle>(includeInactive: true))
        {
            // A toggle below may belong to another group, such as a nearer one.
            if (other == chosen || !other.IsOn || other.Group != this)
                continue;
            // Set calls Chosen only for a toggle going on, so this doesn't recurse.
            if (tell)
                other.IsOn = false;
            else
                other.SetWithoutEvent(false);
        }
    }
}
