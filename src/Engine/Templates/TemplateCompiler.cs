/*
 * Compiles one template in passes over a flat list of nodes. AddNode builds the list in document
 * order, BindSets hands nodes to the fields above them, and ReadAttributes turns attributes and
 * record elements into steps and bindings. CheckComplete then reports required fields without a
 * value, and Finish numbers the components and sorts the steps into a TemplatePlan. The passes
 * share the node, step and binding lists and depend on their order. The lists are filled once and
 * not cleared, so an instance serves for a single Compile.
 */
using System.Reflection;

namespace Zentor.Engine;

/// <summary>
/// Works out from a template's text which objects and components there are, which field gets which value, and which method hears
/// which event. Errors are noted with their place, and the rest is still read.
/// </summary>
internal sealed partial class TemplateCompiler(List<string> faults)
{
    /// <summary>Elements that are just an object.</summary>
    private static readonly HashSet<string> _bare = ["Panel", "Node"];

    /// <summary>Attributes that add a component of their own when none of the object's components has them.</summary>
    private static readonly Dictionary<string, (Type Component, string Member)> _companions = new()
    {
        ["alpha"] = (typeof(CanvasGroup), "Alpha"),
        ["interactable"] = (typeof(CanvasGroup), "Interactable"),
        ["blocksTouches"] = (typeof(CanvasGroup), "BlocksTouches"),
        ["order"] = (typeof(Canvas), "Order"),
        ["min"] = (typeof(LayoutElement), "Min"),
        ["preferred"] = (typeof(LayoutElement), "Preferred"),
        ["ignoreLayout"] = (typeof(LayoutElement), "Ignore"),
        ["sprite"] = (typeof(UIImage), "Sprite"),
        ["colour"] = (typeof(UIImage), "Colour"),
    };

    /// <summary>
    /// AddCatcher gives a graphic to objects with a component that implements one of these.
    /// </summary>
    private static readonly Type[] _pointerKinds =
        [typeof(IPointerDown), typeof(IPointerUp), typeof(IPointerClick), typeof(IDrag), typeof(IScroll)];

    /// <summary>
    /// In document order, parents before children. A node's position is its index, and the nodes
    /// from its index up to its End are the node and all below it.
    /// </summary>
    private readonly List<WorkNode> _nodes = [];
    /// <summary>
    /// Holds at most one step for a component and member, as Put replaces an earlier one. The order
    /// here is provisional; Finish sorts it.
    /// </summary>
    private readonly List<PlanStep> _steps = [];
    private readonly List<PlanBinding> _bindings = [];
    /// <summary>
    /// The fields that Put has given a value, kept for CheckComplete.
    /// </summary>
    private readonly HashSet<(PlanComponent, TemplateMember)> _set = [];

    public TemplatePlan? Compile(Template template)
    {
        if (new TemplateSource(faults).Read(template) is not { } root)
            return null;
        // Without a "space" attribute the root counts as UI; only "world" makes it otherwise.
        AddNode(root, null, !(root.Take("space") == "world"));
        // An unknown root element leaves the list empty. The null plan makes Template throw with
        // the first fault when a copy is asked for.
        if (_nodes.Count == 0)
            return null;
        foreach (WorkNode node in _nodes)
            node.ReadPlace(faults);
        // Runs over the whole tree before any attributes are read. Document order matters: a
        // parent's own "set" creates its Record, and only then can FindOwner offer that record to
        // the children.
        foreach (WorkNode node in _nodes)
            BindSets(node);
        foreach (WorkNode node in _nodes)
        {
            // Must come before CheckComplete and Finish, which have to see the added graphic among
            // the components.
            AddCatcher(node);
            ReadAttributes(node);
        }

        CheckComplete();
        return Finish();
    }

    /// <summary>
    /// Adds the element and, by recursion, those below it. An unknown element is noted and dropped
    /// together with its children, since the method returns before reading them.
    /// </summary>
    private void AddNode(TemplateElement element, WorkNode? parent, bool ui)
    {
        Type? type = ComponentTypes.Find(element.Name);
        if (type == null && !_bare.Contains(element.Name))
        {
            faults.Add($"{element.Place}: unknown element <{element.Name}>");
            return;
        }

        var node = new WorkNode(element, parent, _nodes.Count, ui);
        _nodes.Add(node);
        if (type != null)
            node.Add(type);
        foreach (TemplateElement child in element.Children)
        {
            // A "With." child adds a further component to this same node instead of a node of its
            // own. Its attributes and children wait in Extras until ReadAttributes.
            if (child.Name.StartsWith("With.", StringComparison.Ordinal))
            {
                if (ComponentTypes.Find(child.Name[5..]) is { } with)
                    node.Extras.Add((child, node.Add(with)));
                else
                    faults.Add($"{child.Place}: unknown component {child.Name[5..]}");
            }
            else if (ComponentTypes.Find(child.Name) == null && !_bare.Contains(child.Name) && node.FindMember(child.Name) != null)
            {
                node.Records.Add(child);
            }
            else
            {
                // A child without its own "space" takes over the parent's.
                AddNode(child, node, child.Take("space") is { } space ? space != "world" : ui);
            }
        }

        // Set after the children are in, so the range covers them. With a root, a child, a
        // grandchild and a second child at 0 to 3, the first child is 1 and its End is 3.
        node.End = _nodes.Count;
    }

    /// <summary>Gives the node to the fields that "set" names: those of the nearest component or record above that has them.</summary>
    private void BindSets(WorkNode node)
    {
        foreach (string name in node.Sets)
        {
            // Without an owner the name is skipped. It is a fault only when the root's first
            // component is of a class from outside the engine's assembly.
            if (FindOwner(node, name) is not var (component, record, member))
            {
                // A shared piece may leave it to the window that it becomes a part of.
                if (_nodes[0].Components.FirstOrDefault()?.Type is { } root && root.Assembly != typeof(Template).Assembly)
                    faults.Add($"{node.Element.Place}: nothing above has a field {name} for templates");
                continue;
            }

            // For a list field the node is one item, so its element type decides, and Put collects
            // the items of several nodes.
            Type wanted = TemplateValues.ElementOf(member.Type) ?? member.Type;
            PlanValue? value = null;
            if (IsReference(wanted))
            {
                if ((value = Refer(node, wanted)) == null)
                    faults.Add($"{node.Element.Place}: {name} is a {wanted.Name}, which <{node.Element.Name}> has not");
            }
            else if (wanted.IsClass && wanted != typeof(string)
                && wanted.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null)
            {
                // Kept on the node as well as in the field, so that elements below can set members
                // of this same record.
                value = node.Record = new RecordValue(wanted);
            }
            else
            {
                faults.Add($"{node.Element.Place}: {name} is a {wanted.Name}; no element can be that");
            }

            if (value == null)
                continue;
            if (record != null)
                Put(record, member, value);
            else
                Put(component!, member, value, node.Element);
        }
    }

    /// <summary>
    /// Finds the field that a "set" name means, starting at the parent, so a node can't set itself
    /// into its own component. On each level the record is tried before the components. Null when
    /// nothing above has the field.
    /// </summary>
    private static (PlanComponent? Component, RecordValue? Record, TemplateMember Member)? FindOwner(WorkNode node, string name)
    {
        string? type = null;
        // "Shop.Rows" looks for Rows only in components whose class is named Shop; records are
        // then passed over.
        if (name.IndexOf('.') is > 0 and var dot)
        {
            type = name[..dot];
            name = name[(dot + 1)..];
        }

        for (WorkNode? at = node.Parent; at != null; at = at.Parent)
        {
            if (type == null && at.Record is { } record && TemplateMembers.Of(record.Type).Find(name) is { } part)
                return (null, record, part);
            foreach (PlanComponent component in at.Components)
                if ((type == null || component.Type.Name == type)
                    && TemplateMembers.Of(component.Type).Find(name) is { IsEvent: false } member)
                {
                    return (component, null, member);
                }
        }

        return null;
    }

    /// <summary>
    /// Applies what the element says about its own fields. The cases go from special to general:
    /// label text and samples, then fields of the node's components, then companions, which add a
    /// component. So "min" goes to a component's own Min if there is one, and otherwise to a
    /// LayoutElement.
    /// </summary>
    private void ReadAttributes(WorkNode node)
    {
        foreach ((string name, string text) in node.Element.Attributes)
        {
            if (name is "text" or "sample" && node.Components.Find(component => component.Type == typeof(UIText)) is { } label)
                SetText(label, name, text, node.Element);
            else if (name == "sample" && node.Components.Find(component => component.Type == typeof(UIImage)) is { } image)
                SetSample(node, image, text);
            else if (name != "alpha" && node.FindMember(name) is var (component, member)) // a group fades with all below it
                SetMember(node, component, member, name, text, node.Element);
            else if (_companions.TryGetValue(name, out var companion))
                SetMember(node, node.GetOrAdd(companion.Component),
                    TemplateMembers.Of(companion.Component).Find(companion.Member)!, name, text, node.Element);
            else
                Unknown(name, node,
                    node.Components.SelectMany(component => TemplateMembers.Of(component.Type).Members).Select(member => member.Name));
        }

        foreach ((TemplateElement element, PlanComponent component) in node.Extras)
        {
            // These go to the added component alone; neither the node's other components nor the
            // companions are tried.
            foreach ((string name, string text) in element.Attributes)
            {
                if (TemplateMembers.Of(component.Type).Find(name) is { } member)
                    SetMember(node, component, member, name, text, element);
                else
                    Unknown(name, node, TemplateMembers.Of(component.Type).Members.Select(member => member.Name));
            }

            foreach (TemplateElement child in element.Children)
            {
                if (TemplateMembers.Of(component.Type).Find(child.Name) is { } member)
                    Put(component, member, ReadRecord(node, child, member.Type), child);
                else
                    faults.Add($"{child.Place}: {component.Type.Name} has no field {child.Name} for templates");
            }
        }

        // AddNode put only elements here whose name FindMember had found, so the lookup is
        // expected to succeed.
        foreach (TemplateElement element in node.Records)
        {
            (PlanComponent component, TemplateMember member) = node.FindMember(element.Name)!.Value;
            Put(component, member, ReadRecord(node, element, member.Type), element);
        }
    }

    private void Unknown(string name, WorkNode node, IEnumerable<string> known)
    {
        // Suggests the first known name that begins with the wrong one, is the beginning of it, or
        // has exactly one letter more. "colur" gives "colour", because removing its fourth letter
        // leaves the same text; two swapped letters give no hint.
        string? near = known.Select(one => char.ToLowerInvariant(one[0]) + one[1..])
            .Concat(_companions.Keys).Concat(WorkNode.PlaceAttributes)
            .FirstOrDefault(one => one.StartsWith(name, StringComparison.OrdinalIgnoreCase)
                || name.StartsWith(one, StringComparison.OrdinalIgnoreCase)
                || one.Length == name.Length + 1 && one.Where((_, i) => one.Remove(i, 1) == name).Any());
        faults.Add($"{node.Element.Place}: <{node.Element.Name}> has no attribute {name}{(near == null ? "" : $"; {near}?")}");
    }

    /// <summary>A number is a text's id. Other texts are shown as they are: formats and figures.</summary>
    private void SetText(PlanComponent label, string name, string text, TemplateElement element)
    {
        TemplateMember member = TemplateMembers.TextOfLabel;
        if (name == "sample" && !Template.ShowsSamples)
            return;
        // As "text", 1234 is shown as it stands and 12345 is an id. As "sample", 12345 is still a
        // figure, and only nine characters or more make an id.
        if (text.Length >= (name == "sample" ? 9 : 5) && long.TryParse(text, out long id)) // samples are often figures
        {
            // Ids are checked only when a source is there. An unknown id is noted but still set.
            if (Texts.Source != null && Texts.Source(id) == null)
                faults.Add($"{element.Place}: there is no text {id}");
            Put(label, TemplateMembers.TextIDOfLabel, new ConstantValue(id), element);
        }
        else
        {
            // The two characters \ and n in the attribute become a line break.
            Put(label, member, new ConstantValue(text.Replace("\\n", "\n")), element);
        }
    }

    /// <summary>The sprite that tools show where code will set one.</summary>
    private void SetSample(WorkNode node, PlanComponent image, string sprite)
    {
        // The value is read before the switch is tested, so a bad sample is noted even when
        // samples aren't shown.
        if (ReadValue(node, typeof(Sprite), sprite, node.Element, "sample") is { } value && Template.ShowsSamples)
            Put(image, TemplateMembers.Of(typeof(UIImage)).Find(nameof(UIImage.OverrideSprite))!, value, node.Element);
    }

    private void SetMember(WorkNode node, PlanComponent component, TemplateMember member, string name, string text, TemplateElement element)
    {
        // For an event the text names a method. It becomes a binding, not a step, so several can
        // exist for one event, and CheckComplete doesn't ask for events.
        if (member.IsEvent)
            Bind(node, component, member, text, element);
        else if (ReadValue(node, member.Type, text, element, name) is { } value)
            Put(component, member, value, element);
    }

    private void Bind(WorkNode node, PlanComponent component, TemplateMember member, string text, TemplateElement element)
    {
        try
        {
            _bindings.Add(MethodBinder.Bind(node, component, member, text));
        }
        catch (FormatException error)
        {
            faults.Add($"{element.Place}: {error.Message}");
        }
    }

    /// <summary>Adds an invisible graphic to an object that handles the pointer but has no graphic to catch it.</summary>
    private static void AddCatcher(WorkNode node)
    {
        // With "sprite" or "colour" no catcher is added, as these attributes can bring a UIImage
        // through the companions.
        if (!node.Element.Attributes.ContainsKey("sprite") && !node.Element.Attributes.ContainsKey("colour")
            && !node.Components.Exists(component => component.Type.IsAssignableTo(typeof(UIGraphic)))
            && node.Components.Exists(component => Array.Exists(_pointerKinds, kind => component.Type.IsAssignableTo(kind))))
        {
            node.Add(typeof(NullGraphic));
        }
    }

    /// <summary>
    /// Has to follow the passes that call Put. A required single field whose value couldn't be read
    /// was not put, so it is reported here a second time. Members of records aren't checked.
    /// </summary>
    private void CheckComplete()
    {
        foreach (WorkNode node in _nodes)
            foreach (PlanComponent component in node.Components)
                foreach (TemplateMember member in TemplateMembers.Of(component.Type).Members)
                    if (member.MustBeSet && !_set.Contains((component, member)))
                        faults.Add($"{node.Element.Place}: {component.Type.Name}.{member.Name} isn't set");
    }

    private TemplatePlan Finish()
    {
        // Numbers components through all nodes. If the first node has two and the second three,
        // they start at 0 and 2, and the count is 5.
        int count = 0;
        foreach (WorkNode node in _nodes)
        {
            node.Plan.End = node.End;
            node.Plan.FirstComponent = count;
            node.Plan.Components = [.. node.Components];
            foreach (PlanComponent component in node.Components)
                component.Index = count++;
        }

        return new TemplatePlan
        {
            Nodes = [.. _nodes.Select(node => node.Plan)],
            Steps = [.. _steps.OrderBy(step => step.Component.Index).ThenBy(step => step.Member.Order)],
            Bindings = [.. _bindings],
            ComponentCount = count,
        };
    }
}
