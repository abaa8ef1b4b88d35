namespace Zentor.Engine;

public static class ComponentExtensions
{
    /// <summary>
    /// Copies the component's object, for one more row or cell, and gives the
    /// copy's component: see <see cref="SceneObject.Copy"/>.
    /// </summary>
    /// <param name="parent">Null for the same parent.</param>
    public static T Copy<T>(this T component, SceneObject? parent = null) where T : Component => component.Object.Copy(parent).Get<T>()!;
}
