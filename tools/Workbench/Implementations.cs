namespace Zentor.Workbench;

/// <summary>Finds commands, checks and fuzz targets by their type, so that a new class needs no registration.</summary>
internal static class Implementations
{
    /// <summary>One of each class that implements the interface, in the order of their names.</summary>
    public static T[] Of<T>() =>
    [
        .. typeof(T).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (T)Activator.CreateInstance(type)!),
    ];
}
