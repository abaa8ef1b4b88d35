using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Marks the selected item of a list.</summary>
public sealed class UIChosenSign : Component
{
    /// <summary>Its design id.</summary>
    public long Thing { get; set; }

    /// <param name="thing">Design id of the item; 0 for none.</param>
    public static void Choose(SceneObject list, long thing)
    {
        foreach (UIChosenSign sign in list.AllBelow<UIChosenSign>(includeInactive: true))
            sign.Object.SetActive(thing != 0 && sign.Thing == thing);
    }
}
