using System.Globalization;
using Zentor.Design;
using Zentor.Game.Client;

namespace Zentor.Game.Rules;

/// <summary>One kind of drops that the player's aircraft can pick up, at the level to which the technology centre raised it.</summary>
public sealed class ZBattleItemData(BattleItem? design, long designID) : ZUpgradeData(designID, design?.UpgradeSkill)
{
    public readonly BattleItem? Design = design;

    /// <summary>The technology level that brings it; 0 for none.</summary>
    public readonly long UnlockLevel = ZUtility.GetBattleItemUnlockLevel(designID);

    public override bool HasDesign => Design != null;

    /// <summary>0 for one that the player doesn't have.</summary>
    public int GetCurLevel() => (int?)ZClient.Account?.GetParsedBattleItem()[DesignID.ToString(CultureInfo.InvariantCulture)] ?? 0;

    /// <summary>What raising it from that level gives the technology centre.</summary>
    public long GetTechExp(int level) => GetUpgradeDesign(level)?.TechnologyExp ?? 0;
}
