namespace Zentor.Workbench;

/// <summary>Commands, checks and what is fuzzed aren't listed anywhere: whoever adds a class adds nothing else.</summary>
internal static class Implementations
{
    /// <summary>One of each class that implements the interface, in the order of their names.</summary>
    public static T[] Of<T>() =>
    [
        .. typeof(T).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (T)Activator.CreateInstance(type)!),
    ];
}
