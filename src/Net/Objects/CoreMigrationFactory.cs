namespace Zentor.Networking;

/// <summary>Says of which class the objects of each category are.</summary>
public class CoreMigrationFactory
{
    public delegate CoreObject Activator();

    private readonly Dictionary<string, Activator> _activators = new(32);

    public IReadOnlyDictionary<string, Activator> Activators => _activators;

    protected void registerClass<T>(string category) where T : CoreObject, new() => _activators[category] = static () => new T();
}
