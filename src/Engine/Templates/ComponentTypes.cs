using System.Reflection;

namespace Zentor.Engine;

/// <summary>
/// The classes that templates and timelines may name: components and clips of the assemblies that the program adds, and
/// no others. The engine's own widgets may be written without their "UI".
/// </summary>
public static class ComponentTypes
{
    // A component may be called like a clip.
    private static readonly Dictionary<(Type Kind, string Name), Type> _types = [];
    private static readonly HashSet<Assembly> _assemblies = [];

    static ComponentTypes() => Add(typeof(ComponentTypes).Assembly);

    public static void Add(Assembly assembly)
    {
        lock (_types)
        {
            if (!_assemblies.Add(assembly))
                return;
            foreach (Type type in assembly.GetTypes())
            {
                if (!type.IsAssignableTo(typeof(Component)) && !type.IsAssignableTo(typeof(TimelineClip))
                    || type.IsAbstract || type.IsGenericType || type.GetConstructor(Type.EmptyTypes) == null || type.IsNestedPrivate)
                {
                    continue;
                }

                Add(type.DeclaringType is { } outer ? $"{outer.Name}.{type.Name}" : type.Name, type);
                if (assembly == typeof(ComponentTypes).Assembly && type.Name.StartsWith("UI", StringComparison.Ordinal))
                    Add(type.Name[2..], type);
            }
        }
    }

    public static Type? Find(string name) => Find(name, typeof(Component));

    internal static Type? FindClip(string name) => Find(name, typeof(TimelineClip));

    private static Type? Find(string name, Type kind)
    {
        lock (_types)
            return _types.GetValueOrDefault((kind, name));
    }

    private static void Add(string name, Type type)
    {
        (Type, string) key = (type.IsAssignableTo(typeof(Component)) ? typeof(Component) : typeof(TimelineClip), name);
        if (!_types.TryAdd(key, type))
            throw new InvalidOperationException($"templates can't tell {type.FullName} from {_types[key].FullName}");
    }
}
