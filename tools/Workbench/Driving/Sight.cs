using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Workbench.Driving;

/// <summary>What a player sees and hears now.</summary>
internal static class Sight
{
    /// <summary>The topmost one whose middle lies on the screen.</summary>
    /// <param name="what">A name, the end of a path, or: text "Claim all".</param>
    public static SceneObject? Find(string what)
    {
        string? text = what.StartsWith("text ", StringComparison.Ordinal) ? what[5..].Trim().Trim('"') : null;
        if (text is { Length: >= 9 } && long.TryParse(text, out long id))
            text = LocalizationManager.Get(id); // the same script for every language
        return Everything()
            .LastOrDefault(node => (text != null ? node.Get<UIText>() is { } label && label.Text.Contains(text, StringComparison.OrdinalIgnoreCase) : Named(node, what))
                && Screen.Area.Contains(PointOf(node.Rect, 0.5f, 0.5f)));
    }

    public static IEnumerable<SceneObject> Everything() => Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots).SelectMany(Below);

    public static IEnumerable<string> Music() => Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots)
        .SelectMany(root => root.AllBelow<AudioSource>()).Where(source => source is { IsPlaying: true, Volume: > 0 } && source.Group == SoundGroup.Music).Select(source => source.Clip!.Name);

    private static IEnumerable<SceneObject> Below(SceneObject node) =>
        node is not { ActiveInHierarchy: true, Transform: RectTransform } ? [] : node.Children.SelectMany(Below).Prepend(node);

    private static bool Named(SceneObject node, string path)
    {
        SceneObject? at = node;
        foreach (string name in path.Split('/').Reverse())
        {
            if (at?.Name != name)
                return false;
            at = at.Parent;
        }

        return true;
    }

    /// <summary>A point of a rectangle on the screen, by shares of its size from the lower left.</summary>
    public static Vector2 PointOf(RectTransform rect, float x, float y)
    {
        Vector3 at = rect.ToWorld(new Vector3(rect.Area.Min + rect.Size * new Vector2(x, y), 0));
        return new Vector2(at.X, at.Y);
    }
}
