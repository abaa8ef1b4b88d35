/*
 * Holds the state of a medal, reached by resolving an id from the Achievements list of an Account
 * or a PlayerView.
 */
namespace Zentor.Networking;

/// <summary>Progress of one medal.</summary>
public sealed class AchievementEntity : CoreObject
{
    public const string Category = "AchievementEntity";

    public bool Done { get => Get().ToBoolean(); set => Set(value); }

    public int EventType { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Stored apart from Done, so code that changes one must decide whether the other changes too.
    /// </summary>
    public bool HasReward { get => Get().ToBoolean(); set => Set(value); }

    /// <summary>The phase, from 1.</summary>
    public int Level { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    /// <summary>Progress within the phase.</summary>
    public int Value { get => Get().ToInt32(); set => Set(value); }

    public static AchievementEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<AchievementEntity>(Category, id);
}
