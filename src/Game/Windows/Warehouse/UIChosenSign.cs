using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The light around the one thing of a list that is chosen.</summary>
public sealed class UIChosenSign : Component
{
    /// <summary>Its design id.</summary>
    public long Thing { get; set; }

    /// <param name="thing">0 for none.</param>
    public static void Choose(SceneObject list, long thing)
    {
        foreach (UIChosenSign sign in list.AllBelow<UIChosenSign>(includeInactive: true))
            sign.Object.SetActive(thing != 0 && sign.Thing == thing);
    }
}
