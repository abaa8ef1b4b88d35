/*
 * Typed view of a stored object that holds no state itself: properties go through the inherited
 * Get and Set, and Resolve finds one by id.
 */
namespace Zentor.Networking;

/// <summary>One leader skill that the player owns.</summary>
public sealed class SkillEntity : CoreObject
{
    public const string Category = "SkillEntity";

    public int Lv { get => Get().ToInt32(); set => Set(value); }

    public int Serial { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static SkillEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<SkillEntity>(Category, id);
}
