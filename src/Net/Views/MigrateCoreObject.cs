/*
 * Connects category names with view classes, so that loaded core objects are made as the right
 * type. RuntimeInitialize passes this class to the manager, and the constructor makes the
 * registrations.
 */
namespace Zentor.Networking;

/// <summary>The classes of all categories that the game knows.</summary>
public sealed class MigrateCoreObject : CoreMigrationFactory
{
    /// <summary>
    /// A new view class needs a line here, with the same Category constant that its Resolve uses.
    /// MigrateFactory receives just the type, so the registrations belong in this parameterless
    /// constructor.
    /// </summary>
    public MigrateCoreObject()
    {
        registerClass<AIData>(AIData.Category);
        registerClass<Account>(Account.Category);
        registerClass<AchievementEntity>(AchievementEntity.Category);
        registerClass<AirplaneEntity>(AirplaneEntity.Category);
        registerClass<AirplanePainting>(AirplanePainting.Category);
        registerClass<Career>(Career.Category);
        registerClass<DispatchEntity>(DispatchEntity.Category);
        registerClass<Fleet>(Fleet.Category);
        // Separate from Fleet: the arena formation also stores might and speed, which Fleet has no
        // properties for.
        registerClass<FleetPVP>(FleetPVP.Category);
        registerClass<GachaEntity>(GachaEntity.Category);
        registerClass<ItemEntity>(ItemEntity.Category);
        registerClass<MissionEntity>(MissionEntity.Category);
        registerClass<Passes>(Passes.Category);
        registerClass<PlayerView>(PlayerView.Category);
        registerClass<Resources>(Resources.Category);
        registerClass<Season>(Season.Category);
        registerClass<SkillEntity>(SkillEntity.Category);
        registerClass<SpecialEquipmentEntity>(SpecialEquipmentEntity.Category);
        registerClass<SystemUnlock>(SystemUnlock.Category);
        registerClass<Tryout>(Tryout.Category);
        registerClass<WingmanEntity>(WingmanEntity.Category);
    }

    /// <summary>Called once, before the core-object file is loaded: objects keep the class that they are made with.</summary>
    public static void RuntimeInitialize() => CoreObjectManager.Instance.MigrateFactory<MigrateCoreObject>();
}
