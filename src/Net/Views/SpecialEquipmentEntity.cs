/*
 * Typed view over the inherited Get and Set, with a lookup by id.
 */
namespace Zentor.Networking;

/// <summary>One piece of special equipment that the player owns.</summary>
public sealed class SpecialEquipmentEntity : CoreObject
{
    /// <summary>
    /// Keep it equal to the class name, since PossibleMissions builds its ids from typeof(T).Name.
    /// </summary>
    public const string Category = "SpecialEquipmentEntity";

    public int Lv { get => Get().ToInt32(); set => Set(value); }

    public int Serial { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static SpecialEquipmentEntity? Resolve(long id) =>
        CoreObjectManager.Instance.getCoreObject<SpecialEquipmentEntity>(Category, id);
}
