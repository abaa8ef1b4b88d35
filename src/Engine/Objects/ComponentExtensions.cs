namespace Zentor.Engine;

public static class ComponentExtensions
{
    /// <summary>The same component of a new object: see <see cref="SceneObject.Copy"/>. For one more row or cell.</summary>
    /// <param name="parent">Null for where this one is.</param>
    public static T Copy<T>(this T component, SceneObject? parent = null) where T : Component => component.Object.Copy(parent).Get<T>()!;
}
