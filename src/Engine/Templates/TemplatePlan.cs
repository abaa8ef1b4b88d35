using System.Numerics;
using System.Reflection;

namespace Zentor.Engine;

/// <summary>A rectangle's place as the template has it.</summary>
internal readonly record struct RectPlan(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Position, Vector2 SizeDelta);

/// <summary>A component that each copy of the template gets.</summary>
internal sealed class PlanComponent(Type type)
{
    public Type Type { get; } = type;

    /// <summary>Its place among all components of the template, which stand in the order of their nodes.</summary>
    public int Index { get; set; }
}

internal sealed class PlanNode
{
    public required string Name;
    public required int Parent;

    /// <summary>Index after the last node below it: a subtree is one range.</summary>
    public int End;
    public bool Ui = true;
    public bool Active = true;
    public int Layer;
    public RectPlan Rect;
    public Vector3 Position;
    public Vector3 Scale = Vector3.One;
    public Vector3 Angles;
    public int FirstComponent;
    public PlanComponent[] Components = [];
}

/// <summary>Makes the value of a field for each new copy of the template.</summary>
internal abstract class PlanValue
{
    public abstract object? Make(TemplateInstance instance);
}

internal sealed class ConstantValue(object? value) : PlanValue
{
    public object? Value { get; } = value;

    public override object? Make(TemplateInstance instance) => Value;
}

/// <summary>A value that must be made anew: lists that code changes, texts in the present language.</summary>
internal sealed class FreshValue(Func<object?> make) : PlanValue
{
    public override object? Make(TemplateInstance instance) => make();
}

internal sealed class NodeValue(int node, bool transform) : PlanValue
{
    public override object? Make(TemplateInstance instance) =>
        instance.NodeAt(node) is { } found ? transform ? found.Transform : found : null;
}

internal sealed class ComponentValue(PlanComponent component) : PlanValue
{
    public override object? Make(TemplateInstance instance) => instance.ComponentAt(component.Index);
}

internal sealed class ListValue(Type type, Type element) : PlanValue
{
    public List<PlanValue> Items { get; } = [];

    public override object Make(TemplateInstance instance) =>
        TemplateValues.List(type, element, [.. Items.Select(item => item.Make(instance))]);
}

internal sealed class RecordValue(Type type) : PlanValue
{
    public Type Type { get; } = type;

    public Dictionary<TemplateMember, PlanValue> Members { get; } = [];

    public override object Make(TemplateInstance instance)
    {
        object record = Activator.CreateInstance(Type, nonPublic: true)!;
        foreach ((TemplateMember member, PlanValue value) in Members)
            member.Set(record, value.Make(instance));
        return record;
    }
}

/// <summary>One field of one component.</summary>
internal sealed record PlanStep(PlanComponent Component, TemplateMember Member, PlanValue Value);

/// <param name="Owner">The component that has the event.</param>
/// <param name="Target">The component that has the method.</param>
internal sealed record PlanBinding(
    PlanComponent Owner, TemplateMember Event, PlanComponent Target, MethodInfo Method, object?[]? Constants);

/// <summary>All that is needed to make a template's objects without looking at its text again.</summary>
internal sealed class TemplatePlan
{
    public required PlanNode[] Nodes;
    public required PlanStep[] Steps;
    public required PlanBinding[] Bindings;

    public required int ComponentCount;

    /// <summary>Makes the objects from the first node up to its end, asleep.</summary>
    public SceneObject Make(int first, SceneObject? parent, TemplateInstance? outer)
    {
        PlanNode root = Nodes[first];
        int firstComponent = root.FirstComponent, endComponent = root.End < Nodes.Length ? Nodes[root.End].FirstComponent : ComponentCount;
        var instance = new TemplateInstance(this, outer, first, new SceneObject[root.End - first],
            firstComponent, new Component[endComponent - firstComponent]);
        for (int i = first; i < root.End; i++)
        {
            PlanNode plan = Nodes[i];
            SceneObject node = i == first
                ? SceneObject.CreateAsleep(plan.Name, plan.Ui, parent)
                : SceneObject.Create(plan.Name, plan.Ui, instance.Nodes[plan.Parent - first]);
            instance.Nodes[i - first] = node;
            node.Origin = (instance, i);
            node.Layer = plan.Layer;
            if (!plan.Active)
                node.SetActive(false);
            if (node.Transform is RectTransform rect)
                rect.Set(plan.Rect);
            else
                node.Transform.LocalPosition = plan.Position;
            if (plan.Scale != Vector3.One)
                node.Transform.LocalScale = plan.Scale;
            if (plan.Angles != Vector3.Zero)
                node.Transform.LocalAngles = plan.Angles;
            for (int c = 0; c < plan.Components.Length; c++)
                instance.Components[plan.FirstComponent + c - firstComponent] = node.Add(
                    (Component)Activator.CreateInstance(plan.Components[c].Type)!);
        }

        foreach (PlanStep step in Steps)
            if (step.Component.Index >= firstComponent && step.Component.Index < endComponent)
                step.Member.Set(instance.Components[step.Component.Index - firstComponent], step.Value.Make(instance));
        foreach (PlanBinding binding in Bindings)
            if (binding.Owner.Index >= firstComponent && binding.Owner.Index < endComponent
                && instance.ComponentAt(binding.Target.Index) is { } target)
            {
                ((TemplateEventBase)binding.Event.Get(instance.Components[binding.Owner.Index - firstComponent])!)
                    .Bind(target, binding.Method, binding.Constants);
            }

        return instance.Nodes[0];
    }
}

/// <summary>The objects of one copy of a template, or of a part of it that was copied once more.</summary>
internal sealed record TemplateInstance(
    TemplatePlan Plan, TemplateInstance? Outer, int FirstNode, SceneObject[] Nodes, int FirstComponent, Component[] Components)
{
    /// <summary>
    /// The object with that index. For a part that was copied once more, objects outside the part are those of the original.
    /// </summary>
    public SceneObject? NodeAt(int index) =>
        index >= FirstNode && index < FirstNode + Nodes.Length ? Nodes[index - FirstNode] : Outer?.NodeAt(index);

    public Component? ComponentAt(int index) =>
        index >= FirstComponent && index < FirstComponent + Components.Length
            ? Components[index - FirstComponent]
            : Outer?.ComponentAt(index);
}
