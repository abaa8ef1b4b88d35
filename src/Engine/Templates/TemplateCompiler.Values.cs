/*
 * Turns the text of attributes and the child elements of records into plan values and files them
 * under the component or record that owns the field. ReadRecord reads a nested element, calling
 * ReadValue for its attributes and itself for its children. References go through FindNamed and
 * Refer, which rely on the node ranges that AddNode has finished, so the tree must be complete
 * first. Bad input is noted in faults and the rest is still read.
 */
namespace Zentor.Engine;

/// <summary>Turns attributes and records into values and puts them into their fields.</summary>
internal sealed partial class TemplateCompiler
{
    private PlanValue? ReadValue(WorkNode node, Type type, string text, TemplateElement element, string name)
    {
        Type wanted = TemplateValues.ElementOf(type) ?? type;
        if (!IsReference(wanted))
        {
            try
            {
                // Parsing now, for lists too, brings a format error out while compiling. A list or
                // array is then kept as a delegate that parses again when called, so no single
                // instance is built into the plan.
                object? value = TemplateValues.Parse(text, type);
                return wanted == type ? new ConstantValue(value) : new FreshValue(() => TemplateValues.Parse(text, type));
            }
            catch (FormatException error)
            {
                faults.Add($"{element.Place}: {name}: {error.Message}");
                return null;
            }
        }

        var found = new List<PlanValue>();
        foreach (string part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // "#a #b" is looked up as two names, and a lone "#" gives the empty name, which means
            // the node itself.
            if (part[0] != '#' || FindNamed(node, part[1..]) is not { } target)
                faults.Add($"{element.Place}: {name}: there is no element '{part}'");
            else if (Refer(target, wanted) is { } value)
                found.Add(value);
            else
                faults.Add($"{element.Place}: {name} is a {wanted.Name}, which '{part}' has not");
        }

        // A single field takes the first reference that resolved; null tells the caller to set
        // nothing. A list field gets its ListValue even when that is empty.
        if (wanted == type)
            return found.FirstOrDefault();
        var list = new ListValue(type, wanted);
        list.Items.AddRange(found);
        return list;
    }

    private RecordValue ReadRecord(WorkNode node, TemplateElement element, Type type)
    {
        // For a list field the element is one item, so two children named after the same field
        // become two records in one list.
        var record = new RecordValue(TemplateValues.ElementOf(type) ?? type);
        TemplateMembers members = TemplateMembers.Of(record.Type);
        foreach ((string name, string text) in element.Attributes)
        {
            if (members.Find(name) is not { } member)
                faults.Add($"{element.Place}: {record.Type.Name} has no field {name}");
            else if (ReadValue(node, member.Type, text, element, name) is { } value)
                record.Members[member] = value;
        }

        foreach (TemplateElement child in element.Children)
        {
            if (members.Find(child.Name) is { } member)
                Put(record, member, ReadRecord(node, child, member.Type));
            else
                faults.Add($"{child.Place}: {record.Type.Name} has no field {child.Name}");
        }

        return record;
    }

    private static bool IsReference(Type type) =>
        type == typeof(SceneObject) || type.IsAssignableTo(typeof(Transform)) || type.IsAssignableTo(typeof(Component)) || type.IsInterface;

    /// <summary>The node as the field wants it. Groups that only fade or measure are added where they are wanted.</summary>
    private static PlanValue? Refer(WorkNode node, Type wanted)
    {
        if (wanted == typeof(SceneObject))
            return new NodeValue(node.Index, transform: false);
        if (wanted.IsAssignableTo(typeof(Transform)))
            return wanted == typeof(Transform) || node.Ui ? new NodeValue(node.Index, transform: true) : null;
        if (node.Components.Find(component => component.Type.IsAssignableTo(wanted)) is { } found)
            return new ComponentValue(found);
        // This can add a component while attributes are being read, which is why Finish numbers
        // the components last.
        return wanted == typeof(CanvasGroup) || wanted == typeof(LayoutElement) || wanted == typeof(Canvas)
            ? new ComponentValue(node.Add(wanted)) : null;
    }

    /// <summary>The nearest element of that name: below this one first, then below its parents. No name means the element itself.</summary>
    private WorkNode? FindNamed(WorkNode node, string name)
    {
        if (name.Length == 0)
            return node;
        // If node 4 ends at 6 and its parent 1 at 8, nodes 4 and 5 are searched, then 1 to 7, so a
        // match at 2 wins over one at 6.
        for (WorkNode? at = node; at != null; at = at.Parent)
            for (int i = at.Index; i < at.End; i++)
                if (_nodes[i].Name == name)
                    return _nodes[i];
        return null;
    }

    private void Put(PlanComponent component, TemplateMember member, PlanValue value, TemplateElement element)
    {
        _set.Add((component, member));
        // Members are compared by reference, which works because TemplateMembers.Of caches them
        // per type.
        int index = _steps.FindIndex(step => step.Component == component && step.Member == member);
        // A list takes further items. A second reference is a fault, though it still replaces the
        // first; a constant is replaced silently.
        if (ListFor(member, value, index < 0 ? null : _steps[index].Value) is { } list)
            value = list;
        else if (index >= 0 && IsReference(member.Type))
            faults.Add($"{element.Place}: {component.Type.Name}.{member.Name} is set twice");
        if (index >= 0)
            _steps[index] = new PlanStep(component, member, value);
        else
            _steps.Add(new PlanStep(component, member, value));
    }

    private static void Put(RecordValue record, TemplateMember member, PlanValue value) =>
        record.Members[member] = ListFor(member, value, record.Members.GetValueOrDefault(member)) ?? value;

    /// <summary>An array or list field takes one value after the other. Null for other fields.</summary>
    private static PlanValue? ListFor(TemplateMember member, PlanValue value, PlanValue? before)
    {
        // These values stand for the whole field, so they replace what was there instead of
        // joining it.
        if (TemplateValues.ElementOf(member.Type) is not { } element || value is ListValue or FreshValue or ConstantValue)
            return null;
        ListValue list = before as ListValue ?? new ListValue(member.Type, element);
        list.Items.Add(value);
        return list;
    }
}
