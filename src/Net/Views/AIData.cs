/*
 * Reads and writes the attributes of an AIData core object with typed accessors, while Resolve
 * finds the object by category and id and may return null.
 */
namespace Zentor.Networking;

public sealed class AIData : CoreObject
{
    public const string Category = "AIData";

    public long Commission { get => Get().ToInt64(); set => Set(value); }

    public long Helmet { get => Get().ToInt64(); set => Set(value); }

    public long NameID { get => Get().ToInt64(); set => Set(value); }

    public string PVPFleet { get => Get().ToString(); set => Set(value); }

    public static AIData? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<AIData>(Category, id);
}
