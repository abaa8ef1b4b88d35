using System.Reflection;

namespace Zentor.Engine;

/// <summary>
/// Calls by name, for timelines and guide scripts. Only methods marked with <see cref="BoundInTemplateAttribute"/> can be called.
/// </summary>
public static class BoundMethods
{
    /// <summary>Calls the method without arguments on every component of the object that has it; false when none has.</summary>
    public static bool Call(SceneObject? target, string method)
    {
        if (!target.Exists())
            return false;
        bool found = false;
        foreach (Component component in target.Components.ToArray())
        {
            if (TemplateMembers.Of(component.GetType()).FindMethod(method) is not { } marked || marked.GetParameters().Length > 0)
                continue;
            found = true;
            if (marked.Invoke(component, BindingFlags.DoNotWrapExceptions, null, null, null) is Task task)
                task.Forget($"{component}, {method}");
        }

        return found;
    }
}
