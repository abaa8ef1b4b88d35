using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Small helpers for windows, modules and services.</summary>
public static partial class GameTools
{
    public const float BASE_WIDTH = 900;
    public const float BASE_HEIGHT = 1600;

    /// <summary>Ratio of width to height up to which the interface is scaled by the screen's width.</summary>
    public const float UIMinAspectRatio = 0.5625f;

    public static float ScreenRatio => Screen.Width / Screen.Height;

    public static bool IsBaseOnWidth => UIMinAspectRatio >= ScreenRatio;

    /// <summary>Units of the interface for one unit of the screen.</summary>
    public static float GetCanvasScale() => IsBaseOnWidth ? BASE_WIDTH / Screen.Width : BASE_HEIGHT / Screen.Height;

    public static Vector2 GetScaledScreenSize() => Screen.Size * GetCanvasScale();

    public static Area GetScaledSafeArea() => new(Vector2.Zero, GetScaledScreenSize());

    public static bool IsPlaying() => GameLoop.IsPlaying;

    public static void Destroy(SceneObject? o)
    {
        if (o.Exists())
            o.Destroy();
    }

    public static void Destroy(Component? o)
    {
        if (o.Exists())
            o.DestroyComponent();
    }

    /// <summary>Creates a new object, also when others have the same name.</summary>
    public static SceneObject CreateUniqueGameObject(string name, bool dontDestroy)
    {
        SceneObject made = SceneObject.Create(name);
        if (dontDestroy)
            Scenes.Keep(made);
        return made;
    }

    /// <summary>Replaces all listeners that code has added. Those bound in the template stay.</summary>
    public static void SetListener(TemplateEvent ue, Action call)
    {
        ue.Clear();
        ue.Add(call);
    }

    /// <inheritdoc cref="SetListener(TemplateEvent, Action)"/>
    public static void SetListener<T>(TemplateEvent<T> ue, Action<T> call)
    {
        ue.Clear();
        ue.Add(call);
    }

    public static bool IsNull(object? obj) => obj is null or ILifetime { IsDestroyed: true };

    /// <summary>
    /// Moves an object below a parent: with the parent's layer, without offset or rotation, and a rectangle filling its anchors.
    /// </summary>
    public static void LocateParent(SceneObject o, SceneObject? parent)
    {
        o.SetParent(parent, keepWorldPlace: true);
        if (o.Transform is RectTransform rect)
        {
            rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
            Vector3 at = rect.LocalPosition;
            rect.LocalPosition = new Vector3(at.X, at.Y, 0);
        }
        else
        {
            o.Transform.LocalPosition = Vector3.Zero;
        }

        o.Transform.LocalRotation = Quaternion.Identity;
        o.Transform.LocalScale = Vector3.One;
        if (parent != null)
            o.SetLayerOfAll(parent.Layer);
    }

    public static void LocateParent(Component c, SceneObject? parent) => LocateParent(c.Object, parent);

    public static void SetAllLayer(SceneObject o, int layer) => o.SetLayerOfAll(layer);

    public static void SetAllLayer(Component c, int layer) => c.Object.SetLayerOfAll(layer);

    public static void SetLayer(SceneObject go, int layer) => go.SetLayerOfAll(layer);

    public static void SetActive(Component c, bool isActive) => c.Object.SetActive(isActive);

    /// <param name="includeInactive">True to find inactive objects below the parent, too. The parent itself must be active.</param>
    public static SceneObject? Find(string parentPath, string path, bool includeInactive) =>
        includeInactive
            ? path.Length == 0 ? null : Scenes.FindObject(parentPath)?.Find(path)
            : Scenes.FindObject($"{parentPath.TrimEnd('/')}/{path}");

    public static T GetAddComponent<T>(SceneObject o) where T : Component, new() => o.GetOrAdd<T>();

    public static T GetAddComponent<T>(Component c) where T : Component, new() => c.Object.GetOrAdd<T>();

    /// <summary>The area that an element covers, in the space of <paramref name="root"/>.</summary>
    public static Area CalculateRelativeRect(Transform root, Transform? child)
    {
        if (child is not RectTransform rect || !rect.Object.Exists())
            return new Area(Vector2.Zero, Vector2.Zero);
        Vector2 min = new(float.MaxValue), max = new(-float.MaxValue);
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        foreach (Vector3 corner in corners)
        {
            Vector3 local = root.ToLocal(corner);
            var point = new Vector2(local.X, local.Y);
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }

        return new Area(min, max - min);
    }

    /// <summary>True when the list holds a living reference to the object. Dead references before it are removed.</summary>
    public static bool Contains<T>(List<WeakReference<T>> list, T t) where T : class => IndexOf(list, t) >= 0;

    /// <summary>Removes the first reference to the object. Dead references before it are removed, too.</summary>
    public static bool Remove<T>(List<WeakReference<T>> list, T t) where T : class
    {
        int index = IndexOf(list, t);
        if (index < 0)
            return false;
        list.RemoveAt(index);
        return true;
    }

    public static bool HasNoContent(string? s) => string.IsNullOrWhiteSpace(s);

    private static int IndexOf<T>(List<WeakReference<T>> list, T t) where T : class
    {
        for (int i = 0; i < list.Count;)
        {
            if (!list[i].TryGetTarget(out T? target))
                list.RemoveAt(i);
            else if (target == t)
                return i;
            else
                i++;
        }

        return -1;
    }
}
