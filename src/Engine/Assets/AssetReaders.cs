using System.Reflection;

namespace Zentor.Engine;

/// <summary>The readers by the kind that they read. The engine's own are there from the start.</summary>
public static class AssetReaders
{
    private static readonly Lock _lock = new();
    private static readonly HashSet<Assembly> _assemblies = [];
    private static Dictionary<string, IAssetReader> _readers = [];

    static AssetReaders() => AddFrom(typeof(AssetReaders).Assembly);

    /// <summary>Adds all readers of an assembly. Done once by each program, before the first asset is asked for.</summary>
    public static void AddFrom(Assembly assembly)
    {
        lock (_lock)
        {
            if (!_assemblies.Add(assembly))
                return;
            var readers = new Dictionary<string, IAssetReader>(_readers);
            foreach (Type type in assembly.GetTypes()
                .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IAssetReader))))
            {
                var reader = (IAssetReader)Activator.CreateInstance(type, nonPublic: true)!;
                readers.Add(reader.Kind, reader);
            }

            _readers = readers;
        }
    }

    public static IAssetReader? Find(string kind) => _readers.GetValueOrDefault(kind);
}
