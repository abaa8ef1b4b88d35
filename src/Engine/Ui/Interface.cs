using System.Numerics;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// The whole interface as it is seen: all objects with a rectangle, from the first scene's first root to the last of
/// the persistent scene. What was drawn last gets the pointer first.
/// </summary>
public static class Interface
{
    private readonly record struct Layer(int Order, SceneObject Node, float Alpha, Area? Clip, bool Touch);

    private readonly record struct Target(UIGraphic Graphic, Area? Clip);

    private static readonly UiDrawing _drawing = Graphics.Ui;
    private static readonly UiPainter _painter = new(_drawing);
    private static readonly List<Layer> _layers = [];
    private static readonly List<Target> _targets = [];
    private static int _painted = -1;

    /// <summary>The picture of this moment. While nothing changed it is the last one again, at no cost.</summary>
    public static UiDrawing Paint()
    {
        float pixels = Graphics.Device?.PixelsPerUnit ?? 1;
        if (_painted == UiChanges.Version && _painter.PixelsPerUnit == pixels)
            return _drawing;
        _painted = UiChanges.Version;
        _painter.PixelsPerUnit = pixels;
        _drawing.Clear();
        _targets.Clear();
        _layers.Clear();
        GlyphAtlas.BeginPicture();
        IReadOnlyList<Scene> scenes = Scenes.Loaded;
        for (int i = 0; i < scenes.Count; i++)
            AddRoots(scenes[i]);
        AddRoots(Scenes.Persistent);
        for (int i = 0; i < _layers.Count; i++) // grows while nested canvases are found
        {
            Layer layer = _layers[i];
            _drawing.Clip = layer.Clip;
            Walk(layer.Node, layer.Alpha, layer.Touch, layer.Order);
        }

        return _drawing;
    }

    /// <summary>The topmost graphic at a point of the screen that catches the pointer.</summary>
    public static UIGraphic? Hit(Vector2 point)
    {
        Paint();
        for (int i = _targets.Count - 1; i >= 0; i--)
            if (IsHit(_targets[i], point))
                return _targets[i].Graphic;
        return null;
    }

    /// <summary>Whether a press at a point of the screen would be meant for an object if nothing lay over it.</summary>
    public static bool Has(SceneObject goal, Vector2 point)
    {
        Paint();
        foreach (Target target in _targets)
            if (IsHit(target, point) && Pointers.GoalOf(target.Graphic.Object) == goal)
                return true;
        return false;
    }

    internal static void Reset()
    {
        _painted = -1;
        _targets.Clear();
        _layers.Clear();
        _drawing.Clear();
    }

    private static bool IsHit(Target target, Vector2 point) =>
        target.Graphic.IsRunning && (target.Clip?.Contains(point) ?? true) && target.Graphic.IsHit(point);

    private static void AddRoots(Scene scene)
    {
        IReadOnlyList<SceneObject> roots = scene.Roots;
        for (int i = 0; i < roots.Count; i++)
            if (roots[i] is { ActiveInHierarchy: true, Transform: RectTransform } root)
                Insert(new Layer(root.Get<Canvas>()?.Order ?? 0, root, 1, null, true));
    }

    /// <summary>After all layers of the same order, so that it is drawn above them.</summary>
    private static void Insert(Layer layer)
    {
        int at = _layers.Count;
        while (at > 0 && _layers[at - 1].Order > layer.Order)
            at--;
        _layers.Insert(at, layer);
    }

    private static void Walk(SceneObject node, float alpha, bool touch, int order)
    {
        Area? clip = _drawing.Clip;
        IReadOnlyList<Component> components = node.Components;
        RectTransform rect = node.Rect;
        bool placed = false;
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            if (!component.IsRunning)
                continue;
            switch (component)
            {
                case CanvasGroup group:
                    alpha *= group.Alpha;
                    touch &= group.BlocksTouches;
                    break;
                case Mask mask:
                    _drawing.Clip = Bounds(rect, mask.Margin) is var bounds && _drawing.Clip is { } outer ? outer.Within(bounds) : bounds;
                    break;
            }
        }

        if (_drawing.Clip is not { IsEmpty: true })
        {
            for (int i = 0; i < components.Count; i++)
            {
                if (components[i] is not UIGraphic { IsRunning: true } graphic)
                    continue;
                if (touch && graphic.Touch)
                    _targets.Add(new Target(graphic, _drawing.Clip));
                if (alpha <= 0 || graphic is NullGraphic)
                    continue;
                if (!placed)
                {
                    // Rows far outside a list's window are passed over; shadows reach a little beyond their box.
                    if (_drawing.Clip is { } seen && seen.Within(Bounds(rect, 48)).IsEmpty)
                        break;
                    _painter.Begin(rect, alpha);
                    placed = true;
                }

                Draw(graphic);
            }

            IReadOnlyList<SceneObject> children = node.Children;
            for (int i = 0; i < children.Count; i++)
            {
                SceneObject child = children[i];
                if (!child.ActiveInHierarchy || child.Transform is not RectTransform)
                    continue;
                if (child.Get<Canvas>() is { IsRunning: true } canvas && canvas.Order > order)
                    Insert(new Layer(canvas.Order, child, alpha, _drawing.Clip, touch));
                else
                    Walk(child, alpha, touch, order);
            }
        }

        _drawing.Clip = clip;
    }

    /// <summary>One that fails leaves a gap in the picture; the rest is seen.</summary>
    private static void Draw(UIGraphic graphic)
    {
        try
        {
            graphic.Draw(_painter);
        }
        catch (Exception error)
        {
            Log.Error(error, $"{graphic}, {nameof(Draw)}");
        }
    }

    private static Area Bounds(RectTransform rect, float margin)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        Vector3 min = Vector3.Min(Vector3.Min(corners[0], corners[1]), Vector3.Min(corners[2], corners[3]));
        Vector3 max = Vector3.Max(Vector3.Max(corners[0], corners[1]), Vector3.Max(corners[2], corners[3]));
        return new Area(min.X - margin, min.Y - margin, max.X - min.X + 2 * margin, max.Y - min.Y + 2 * margin);
    }
}
