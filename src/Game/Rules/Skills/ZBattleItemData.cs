using System.Globalization;
using Zentor.Design;
using Zentor.Game.Client;

namespace Zentor.Game.Rules;

/// <summary>A kind of drop that the player's aircraft can collect, at the level of the player's technology.</summary>
public sealed class ZBattleItemData(BattleItem? design, long designID) : ZUpgradeData(designID, design?.UpgradeSkill)
{
    public readonly BattleItem? Design = design;

    /// <summary>Technology level that unlocks it; 0 for none.</summary>
    public readonly long UnlockLevel = ZUtility.GetBattleItemUnlockLevel(designID);

    public override bool HasDesign => Design != null;

    /// <summary>Its current level; 0 when the player doesn't have it.</summary>
    public int GetCurLevel() => (int?)ZClient.Account?.GetParsedBattleItem()[DesignID.ToString(CultureInfo.InvariantCulture)] ?? 0;

    /// <summary>Technology experience for the upgrade from this level.</summary>
    public long GetTechExp(int level) => GetUpgradeDesign(level)?.TechnologyExp ?? 0;
}
