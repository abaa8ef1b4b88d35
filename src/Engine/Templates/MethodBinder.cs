/*
 * Turns a template's text for an event into a PlanBinding, or throws a FormatException. Bind cuts
 * the method's name off the text and Find looks for it from the node upwards. Then either the
 * constants in brackets are parsed, or the event's own argument types are checked against the
 * parameters.
 */
using System.Reflection;

namespace Zentor.Engine;

/// <summary>Finds the method that a template wants an event to call.</summary>
internal static class MethodBinder
{
    /// <summary>"OnConfirm" or "SelectPage(1)": a marked method of the nearest component, the object's own first.</summary>
    public static PlanBinding Bind(WorkNode node, PlanComponent owner, TemplateMember happening, string text)
    {
        int open = text.IndexOf('(');
        string name = open < 0 ? text : text[..open];
        (PlanComponent target, MethodInfo method) = Find(node, name)
            ?? throw new FormatException($"nothing here or above has a method {name} for templates");
        ParameterInfo[] parameters = method.GetParameters();
        if (open >= 0)
            return new PlanBinding(owner, happening, target, method, Constants(text, text[(open + 1)..].TrimEnd(')'), parameters));

        Type[] given = ArgumentsOf(happening.Type);
        // A method without parameters fits every event; otherwise number, order and types must
        // agree.
        bool fits = parameters.Length == 0 || parameters.Length == given.Length
            && parameters.Zip(given).All(pair => pair.First.ParameterType.IsAssignableFrom(pair.Second));
        return fits ? new PlanBinding(owner, happening, target, method, null)
            : throw new FormatException($"{name} wants {parameters.Length} values, which {happening.Name} doesn't give");
    }

    /// <summary>
    /// The name alone decides: a nearer method with unsuitable parameters hides a fitting one
    /// further up, and Bind throws.
    /// </summary>
    private static (PlanComponent, MethodInfo)? Find(WorkNode node, string name)
    {
        for (WorkNode? at = node; at != null; at = at.Parent)
            foreach (PlanComponent component in at.Components)
                if (TemplateMembers.Of(component.Type).FindMethod(name) is { } method)
                    return (component, method);
        return null;
    }

    private static object?[] Constants(string call, string text, ParameterInfo[] parameters)
    {
        // "SelectPage(1)" gives the one part "1"; "OnConfirm()" gives none, where Split would
        // return one empty part. Every comma separates, so no constant can contain one.
        string[] parts = text.Length == 0 ? [] : text.Split(',', StringSplitOptions.TrimEntries);
        if (parts.Length != parameters.Length)
            throw new FormatException($"{call}: {parameters.Length} values are wanted");
        return [.. parts.Select((part, i) => TemplateValues.Parse(part, parameters[i].ParameterType))];
    }

    private static Type[] ArgumentsOf(Type type)
    {
        // The nearest generic type counts: Action<int> gives int, plain Action nothing.
        for (Type? at = type; at != null; at = at.BaseType)
            if (at.IsGenericType)
                return at.GetGenericArguments();
        return [];
    }
}
