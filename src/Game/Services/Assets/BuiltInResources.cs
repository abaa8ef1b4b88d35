using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Assets that are built into the program and can be used before any manifest is read. Names are whole paths.</summary>
internal static class BuiltInResources
{
    private static readonly Lock _opening = new();
    private static string? _folder;
    private static Bundle? _bundle;

    static BuiltInResources() => AssetReaders.AddFrom(typeof(BuiltInResources).Assembly);

    public static object? Load(Type type, string path)
    {
        lock (_opening) // templates are read on other threads, too
        {
            if (_folder != Device.PackageFolder)
            {
                _folder = Device.PackageFolder;
                _bundle?.Dispose();
                _bundle = Bundle.Open(Path.Combine(_folder, ContentFolder.BuiltIn));
            }
        }

        return _bundle?.Find(type, path);
    }

    /// <summary>
    /// Drops the loaded templates. They hold parts of other bundles, and after a repair those are read again. Configurations stay, because
    /// the program has written the servers' addresses into them.
    /// </summary>
    public static void Forget()
    {
        lock (_opening)
            _bundle?.Forget<Template>();
    }

    public static T? Load<T>(string path) where T : class => Load(typeof(T), path) as T;
}
