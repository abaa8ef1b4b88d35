/*
 * Typed view of one stored object, without fields of its own: properties convert on each access,
 * and Resolve looks one up.
 */
namespace Zentor.Networking;

public sealed class Resources : CoreObject
{
    public const string Category = "Resources";

    public string Icon { get => Get().ToString(); set => Set(value); }

    public uint Type { get => Get().ToUInt32(); set => Set(value); }

    public static Resources? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Resources>(Category, id);
}
