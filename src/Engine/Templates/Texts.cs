namespace Zentor.Engine;

/// <summary>Where templates get their texts: the game's string table in the player's language.</summary>
public static class Texts
{
    /// <summary>Null for an id that no table has.</summary>
    public static Func<long, string?>? Source { get; set; }

    /// <summary>A missing text is seen as its number.</summary>
    public static string Get(long id) => Source?.Invoke(id) ?? id.ToString();

    /// <summary>Brings what is on the screen in line with a new source or language.</summary>
    public static void Refresh()
    {
        foreach (SceneObject root in Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots))
            foreach (UIText label in root.AllBelow<UIText>(includeInactive: true))
                if (label.TextID is not 0 and var id)
                    label.TextID = id;
    }
}
