/*
 * Holds the Template of a pass; Account.PassBackpack lists the ids to resolve.
 */
namespace Zentor.Networking;

public sealed class Passes : CoreObject
{
    public const string Category = "Passes";

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static Passes? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Passes>(Category, id);
}
