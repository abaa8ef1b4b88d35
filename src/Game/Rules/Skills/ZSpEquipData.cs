using Zentor.Design;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>One piece of special equipment, owned or not.</summary>
public sealed class ZSpEquipData(SpecialEquipmentEntity? entity, SpecialEquipment? design, long designID, bool unlocked)
    : ZUpgradeData(designID, design?.UpgradeSkill)
{
    /// <summary>"Unlocks at workshop Lv.{0}"</summary>
    private const long WorkshopLevel = ZDefine.LOCALIZATION_TECH_SP_EQUIP_UNLOCK_HINT;

    public readonly SpecialEquipmentEntity? Entity = entity;
    public readonly SpecialEquipment? Design = design;

    /// <summary>Technology level that unlocks it; 0 for none.</summary>
    public readonly long UnlockLevel = ZUtility.GetSpEquipUnlockLevel(designID);

    public override int? Level => Entity?.Lv;

    public override bool HasDesign => Design != null;

    /// <summary>Only set in the list of all equipment.</summary>
    public override bool Unlocked => unlocked;

    /// <summary>Combat power at its level.</summary>
    public int Might => Entity == null ? 0 : (int)Tracks.Sum(track =>
        UpgradeAt(track, Entity.Lv) is { } upgrade ? ZUtility.GetUpgradePowerValueType(upgrade.PowerValue, 1)?.V ?? 0 : 0);

    public override string GetLockHint() => LocalizationManager.Format(WorkshopLevel, UnlockLevel);

    /// <summary>Technology experience for the upgrade from this level.</summary>
    public long GetTechExp(int level) => Tracks.Count > 0 ? UpgradeAt(Tracks[0], level)?.TechnologyExp ?? 0 : 0;

    private static Upgrade? UpgradeAt(Skillinfo track, int level) =>
        level >= 1 && level <= track.UpgradeID.Count
        && ZentorDocument.Instance!.Upgrades.TryGetValue(track.UpgradeID[level - 1], out Upgrade? upgrade)
            ? upgrade : null;
}
