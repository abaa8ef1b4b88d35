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

    private static readonly UiDrawing Drawing = Graphics.Ui;
    private static readonly UiPainter Painter = new(Drawing);
    private static readonly List<Layer> Layers = [];
    private static readonly List<Target> Targets = [];
    private static int _painted = -1;

    /// <summary>The picture of this moment. While nothing changed it is the last one again, at no cost.</summary>
    public static UiDrawing Paint()
    {
        float pixels = Graphics.Device?.PixelsPerUnit ?? 1;
        if (_painted == UiChanges.Version && Painter.PixelsPerUnit == pixels)
            return Drawing;
        _painted = UiChanges.Version;
        Painter.PixelsPerUnit = pixels;
        Drawing.Clear();
        Targets.Clear();
        Layers.Clear();
        GlyphAtlas.BeginPicture();
        IReadOnlyList<Scene> scenes = Scenes.Loaded;
        for (int i = 0; i < scenes.Count; i++)
            AddRoots(scenes[i]);
        AddRoots(Scenes.Persistent);
        for (int i = 0; i < Layers.Count; i++) // grows while nested canvases are found
        {
            Layer layer = Layers[i];
            Drawing.Clip = layer.Clip;
            Walk(layer.Node, layer.Alpha, layer.Touch, layer.Order);
        }

        return Drawing;
    }

    /// <summary>The topmost graphic at a point of the screen that catches the pointer.</summary>
    public static UIGraphic? Hit(Vector2 point)
    {
        Paint();
        for (int i = Targets.Count - 1; i >= 0; i--)
            if (Targets[i] is var target && target.Graphic.IsRunning && (target.Clip?.Contains(point) ?? true) && target.Graphic.IsHit(point))
                return target.Graphic;
        return null;
    }

    internal static void Reset()
    {
        _painted = -1;
        Targets.Clear();
        Layers.Clear();
        Drawing.Clear();
    }

    private static void AddRoots(Scene scene)
    {
        IReadOnlyList<SceneObject> roots = scene.Roots;
        for (int i = 0; i < roots.Count; i++)
            if (roots[i] is { ActiveInHierarchy: true, Transform: RectTransform } root)
                Insert(new Layer(root.Get<Canvas>()?.Order ?? 0, root, 1, null, true));
    }

    /// <summary>Behind all layers of the same order.</summary>
    private static void Insert(Layer layer)
    {
        int at = Layers.Count;
        while (at > 0 && Layers[at - 1].Order > layer.Order)
            at--;
        Layers.Insert(at, layer);
    }

    private static void Walk(SceneObject node, float alpha, bool touch, int order)
    {
        Area? clip = Drawing.Clip;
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
                    Drawing.Clip = Bounds(rect, mask.Margin) is var bounds && Drawing.Clip is { } outer ? outer.Within(bounds) : bounds;
                    break;
            }
        }

        if (Drawing.Clip is not { IsEmpty: true })
        {
            for (int i = 0; i < components.Count; i++)
            {
                if (components[i] is not UIGraphic { IsRunning: true } graphic)
                    continue;
                if (touch && graphic.Touch)
                    Targets.Add(new Target(graphic, Drawing.Clip));
                if (alpha <= 0 || graphic is NullGraphic)
                    continue;
                if (!placed)
                {
                    // Rows far outside a list's window are passed over; shadows reach a little beyond their box.
                    if (Drawing.Clip is { } seen && seen.Within(Bounds(rect, 48)).IsEmpty)
                        break;
                    Painter.Begin(rect, alpha);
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
                    Insert(new Layer(canvas.Order, child, alpha, Drawing.Clip, touch));
                else
                    Walk(child, alpha, touch, order);
            }
        }

        Drawing.Clip = clip;
    }

    /// <summary>One that fails leaves a gap in the picture; the rest is seen.</summary>
    private static void Draw(UIGraphic graphic)
    {
        try
        {
            graphic.Draw(Painter);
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
