using System.Diagnostics.CodeAnalysis;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Finds an object of the screen by names on its path, as "PageBar/Row/Mission". Objects between them can be left out, and the first name
/// can be at any depth.
/// </summary>
public readonly record struct ObjectFinder(string Path) : IParsable<ObjectFinder>
{
    private readonly string[] _names = Path.Split('/'); // split once, because a script may search in every frame

    /// <summary>The topmost active object with this path; null when there is none.</summary>
    public SceneObject? FindSceneObject()
    {
        if (string.IsNullOrEmpty(Path))
            return null;
        SceneObject? found = null;
        for (int i = 0; i < Scenes.Loaded.Count; i++)
            found = Last(Scenes.Loaded[i], _names) ?? found;
        return Last(Scenes.Persistent, _names) ?? found;
    }

    /// <summary>True when the tree has such an object, active or not.</summary>
    public bool IsBelow(SceneObject root)
    {
        string[] names = _names;
        return Any(root);

        bool Any(SceneObject node) => Matches(node, names) || node.Children.Any(Any);
    }

    /// <summary>True when the names lead to this object.</summary>
    public static bool Matches(SceneObject node, string[] names)
    {
        if (node.Name != names[^1])
            return false;
        int left = names.Length - 2;
        for (SceneObject? at = node.Parent; left >= 0 && at != null; at = at.Parent)
            if (at.Name == names[left])
                left--;
        return left < 0;
    }

    public static ObjectFinder Parse(string s, IFormatProvider? provider) => new(s);

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out ObjectFinder result)
    {
        result = new ObjectFinder(s ?? "");
        return true;
    }

    private static SceneObject? Last(Scene scene, string[] names)
    {
        for (int i = scene.Roots.Count - 1; i >= 0; i--)
            if (Last(scene.Roots[i], names) is { } found)
                return found;
        return null;
    }

    private static SceneObject? Last(SceneObject node, string[] names)
    {
        if (!node.ActiveInHierarchy)
            return null;
        for (int i = node.Children.Count - 1; i >= 0; i--)
            if (Last(node.Children[i], names) is { } found)
                return found;
        return Matches(node, names) ? node : null;
    }
}
