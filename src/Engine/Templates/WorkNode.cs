/*
 * Holds one template element while its plan is built, and works out the object's place from its
 * attributes. The constructor takes the naming attributes and starts the PlanNode; components are
 * then added, and ReadPlace fills in the rest. For UI objects it reads fit and grow, computes the
 * rectangle, and hands what it found to the layout components as new attributes. The computation
 * looks at the components of this node and its parent, so both must have theirs before ReadPlace
 * runs, and the parent's layer must have been read. Attributes are removed as they are read.
 */
using System.Numerics;

namespace Zentor.Engine;

/// <summary>An object of a template while the template is compiled.</summary>
internal sealed class WorkNode
{
    /// <summary>
    /// For a UI object, the constructor and ReadPlace take all of these out of the element.
    /// </summary>
    public static readonly string[] PlaceAttributes =
    [
        "name", "set", "active", "layer", "size", "width", "height", "left", "right", "top", "bottom", "x", "y",
        "fill", "anchor", "pivot", "scale", "angle", "grow", "fit", "clip",
    ];

    // By axis: whether it is as long as its content, and its share of the room that its row or column has left.
    private readonly bool[] _fits = new bool[2];
    /// <summary>
    /// X is the share across, Y the share upwards. ReadGrow sets it from the attribute, and Natural
    /// may set one axis later.
    /// </summary>
    private Vector2 _grow;

    public WorkNode(TemplateElement element, WorkNode? parent, int index, bool ui)
    {
        Element = element;
        Parent = parent;
        Index = index;
        Ui = ui;
        element.Take("slot");
        Sets = element.Take("set")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        // Without a name the first entry of "set" is used, less its leading underscores:
        // set="_icon other" gives "icon". Failing that, it is the element's own name.
        Name = element.Take("name") ?? (Sets.Length > 0 ? Sets[0].TrimStart('_') : element.Name);
        // The root has no parent and gets -1.
        Plan = new PlanNode { Name = Name, Parent = parent?.Index ?? -1, Ui = ui };
    }

    public TemplateElement Element { get; }

    public WorkNode? Parent { get; }

    public int Index { get; }

    public int End { get; set; }

    public bool Ui { get; }

    public string Name { get; }

    public string[] Sets { get; }

    public PlanNode Plan { get; }

    public List<PlanComponent> Components { get; } = [];

    /// <summary>Components that stand below the element as "With.Name", with their attributes.</summary>
    public List<(TemplateElement, PlanComponent)> Extras { get; } = [];

    /// <summary>Elements that fill a field of the object's own components.</summary>
    public List<TemplateElement> Records { get; } = [];

    /// <summary>Set when the object stands for a record, whose fields its descendants fill.</summary>
    public RecordValue? Record { get; set; }

    public PlanComponent Add(Type type)
    {
        var component = new PlanComponent(type);
        Components.Add(component);
        return component;
    }

    /// <summary>
    /// A component of a derived type counts as found, so no second one is added beside it.
    /// </summary>
    public PlanComponent GetOrAdd(Type type) => Find(type) ?? Add(type);

    /// <summary>
    /// Finds the field for an attribute, written as "Member" or "Type.Member": "SizeFitter.Width"
    /// looks for Width in SizeFitter alone. A bare name goes to the first component, in the order
    /// they were added, that has such a member.
    /// </summary>
    public (PlanComponent, TemplateMember)? FindMember(string name)
    {
        string? type = null;
        if (name.IndexOf('.') is > 0 and var dot)
        {
            type = name[..dot];
            name = name[(dot + 1)..];
        }

        // The type name must match exactly; unlike Find, this does not accept a base type's name.
        foreach (PlanComponent component in Components)
            if ((type == null || component.Type.Name == type) && TemplateMembers.Of(component.Type).Find(name) is { } member)
                return (component, member);
        return null;
    }

    /// <summary>
    /// The first bad value ends the reading of this node: the message goes to the faults with the
    /// element's place, and what was not yet read keeps its default.
    /// </summary>
    public void ReadPlace(List<string> faults)
    {
        try
        {
            Plan.Active = Element.Take("active") != "false";
            // Without a layer of its own the object takes its parent's, so parents must be read
            // before children.
            Plan.Layer = Element.Take("layer") is { } layer ? (int)TemplateValues.Numbers(layer, 1, 1)[0] : Parent?.Plan.Layer ?? 0;
            if (Element.Take("scale") is { } scale)
                Plan.Scale = (Vector3)TemplateValues.Parse(scale, typeof(Vector3))!;
            // A single number turns about the z axis: "90" gives (0, 0, 90). Two numbers fail in
            // the second call, which allows one.
            if (Element.Take("angle") is { } angle)
                Plan.Angles = TemplateValues.Numbers(angle, 1, 3) is { Length: 3 } all
                    ? new Vector3(all[0], all[1], all[2])
                    : new Vector3(0, 0, TemplateValues.Numbers(angle, 1, 1)[0]);
            if (!Ui)
            {
                if (Element.Take("position") is { } position)
                    Plan.Position = (Vector3)TemplateValues.Parse(position, typeof(Vector3))!;
                return;
            }

            if (Element.Take("clip") == "true")
                GetOrAdd(typeof(Mask));
            // The order matters: ReadRect asks Natural, which reads the fit and grow found here
            // and may change them, and TellLayout must come last to pass on the result.
            ReadFit();
            ReadGrow();
            Plan.Rect = ReadRect();
            TellLayout();
        }
        catch (FormatException error)
        {
            faults.Add($"{Element.Place}: {error.Message}");
        }
    }

    private PlanComponent? Find(Type type) => Components.Find(component => component.Type.IsAssignableTo(type));

    /// <summary>0 in a row, 1 in a column.</summary>
    private int? Along => Parent?.Find(typeof(UIRow)) != null ? 0 : Parent?.Find(typeof(UIColumn)) != null ? 1 : null;

    private void ReadFit()
    {
        if (Element.Take("fit") is not { } fit)
            return;
        if (fit is not ("width" or "height" or "both"))
            throw new FormatException($"fit is width, height or both, not '{fit}'");
        // "both" passes this test and the next, so it sets both axes.
        if (fit != "height")
            _fits[0] = true;
        if (fit != "width")
            _fits[1] = true;
    }

    private void ReadGrow()
    {
        if (Element.Take("grow") is not { } grow || Parent == null) // the root of a nested template gets it from the nesting element
            return;
        float[] numbers = TemplateValues.Numbers(grow, 1, 2);
        if (numbers.Length == 2)
        {
            _grow = new Vector2(numbers[0], numbers[1]);
        }
        else
        {
            // One number means the direction of the line: grow="2" is (2, 0) in a row and (0, 2)
            // in a column. Two numbers need no line.
            _grow[Along ?? throw new FormatException("only what stands in a row or column can grow")] = numbers[0];
        }
    }

    /// <summary>Writes the sizes found here as attributes of SizeFitter and LayoutElement, which read them like any others.</summary>
    private void TellLayout()
    {
        if (_fits[0] || _fits[1])
        {
            GetOrAdd(typeof(SizeFitter));
            if (_fits[0])
                Element.Attributes["SizeFitter.Width"] = "true";
            if (_fits[1])
                Element.Attributes["SizeFitter.Height"] = "true";
        }

        if (_grow == Vector2.Zero)
            return;
        GetOrAdd(typeof(LayoutElement));
        // Invariant, so that a fraction has a point in any language, as Numbers expects.
        Element.Attributes["LayoutElement.Grow"] = FormattableString.Invariant($"{_grow.X} {_grow.Y}");
    }

    /// <summary>
    /// Turns edges, shifts and lengths into anchors, position and size delta, one axis at a time.
    /// An axis either stretches between two edges of the parent or has a fixed length at one
    /// anchor.
    /// </summary>
    private RectPlan ReadRect()
    {
        Vector2 pivot = Pair("pivot") ?? new Vector2(0.5f);
        Vector2? anchor = Pair("anchor"), size = Pair("size");
        Vector4? fill = Element.Take("fill") is { } text ? (Vector4)TemplateValues.Parse(text, typeof(Vector4))! : null;
        Vector2 anchorMin = default, anchorMax = default, position = default, delta = default;
        for (int axis = 0; axis < 2; axis++)
        {
            // An edge of its own wins over the same side of "fill".
            float? low = Number(axis == 0 ? "left" : "bottom") ?? fill?[axis],
                high = Number(axis == 0 ? "right" : "top") ?? fill?[axis + 2];
            float? shift = Number(axis == 0 ? "x" : "y"), length = Number(axis == 0 ? "width" : "height") ?? size?[axis];
            // Two edges settle the length by themselves, so Natural is asked only when at least
            // one of them is missing.
            if (length == null && !(low != null && high != null))
                length = Natural(axis, anchored: low != null || high != null || shift != null || anchor != null);
            // Natural gave null, so the missing edges become 0 and the object spans its parent. If
            // both edges were given, nothing changes here.
            if (length == null)
            {
                low ??= 0;
                high ??= 0;
            }

            if (low is { } from && high is { } to && length == null)
            {
                anchorMax[axis] = 1;
                // The size delta is relative to the parent's length. With left 20, right 30 and
                // pivot 0.5 it is -50, and the position is 20 - 25 = -5.
                delta[axis] = -from - to;
                position[axis] = from + delta[axis] * pivot[axis] + (shift ?? 0);
                continue;
            }

            // Never null here: without a length both edges are set by now, and the branch above
            // has taken that case.
            delta[axis] = length!.Value;
            // A given anchor wins; otherwise it is the edge that was named, or the middle. With a
            // length and two edges, the low one counts.
            float at = anchor?[axis] ?? (low != null ? 0 : high != null ? 1 : 0.5f);
            anchorMin[axis] = anchorMax[axis] = at;
            // The position is that of the pivot. With width 100 and pivot 0.5, left="10" gives 10
            // + 50 = 60, and right="10" gives -10 - 50 = -60 from the right edge.
            position[axis] = (shift ?? 0)
                + (low is { } left ? left + length.Value * pivot[axis] : high is { } right ? -right - length.Value * (1 - pivot[axis]) : 0);
        }

        return new RectPlan(anchorMin, anchorMax, pivot, position, delta);
    }

    /// <summary>The length of an object without one of its own; null to be as long as the parent.</summary>
    private float? Natural(int axis, bool anchored)
    {
        // A fitted axis starts at 0, and TellLayout adds the SizeFitter for it. Children of
        // UICells need no length either.
        if (_fits[axis] || Parent?.Find(typeof(UICells)) != null)
            return 0;
        bool alongLine = Along == axis;
        if (alongLine && _grow[axis] > 0)
            return 0;
        // Across a row or column an object without a place grows to the full breadth: in a column
        // this sets the grow to (1, 0), which TellLayout writes out.
        if (Along != null && !alongLine && !anchored)
        {
            _grow[axis] = 1;
            return 0;
        }

        // A sprite without borders in this direction gives its own size. One with borders, or one
        // that is not found, goes on to the rules below. The attribute stays in the element, as it
        // is only looked at.
        if (Find(typeof(UIImage)) != null && Element.Attributes.TryGetValue("sprite", out string? sprite) && sprite.Length > 0
            && Assets.Find<Sprite>(sprite) is { } found
            && (axis == 0 ? found.Border.X + found.Border.Z : found.Border.Y + found.Border.W) == 0)
        {
            return found.Size.Along(axis);
        }

        // Outside a line and with no edge, shift or anchor, it spans the parent.
        if (!anchored && !alongLine)
            return null;
        if (Find(typeof(UIText)) != null && axis == 1 && !alongLine)
        {
            // One line; several need fit="height".
            float fontSize = Element.Attributes.TryGetValue("fontSize", out string? set) ? TemplateValues.Numbers(set, 1, 1)[0] : 24;
            return fontSize * Fonts.Get(Element.Attributes.GetValueOrDefault("font") ?? "small").LineHeight;
        }

        // The last resort is the length of the content, which needs a component that can tell it.
        if (Find(typeof(IContentSize)) == null)
            throw new FormatException($"<{Element.Name}> needs a {(axis == 0 ? "width" : "height")}");
        // Acts as if "fit" had been written for this axis; TellLayout, which runs later, sees it.
        _fits[axis] = true;
        return 0;
    }

    /// <summary>
    /// One number counts for both axes: size="40" is 40 by 40.
    /// </summary>
    private Vector2? Pair(string name) => Element.Take(name) is { } text ? (Vector2)TemplateValues.Parse(text, typeof(Vector2))! : null;

    private float? Number(string name) => Element.Take(name) is { } text ? TemplateValues.Numbers(text, 1, 1)[0] : null;
}
