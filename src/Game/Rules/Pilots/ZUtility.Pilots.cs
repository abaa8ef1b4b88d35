using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public static Wingman? GetPilotDesign(WingmanEntity? entity) => entity == null ? null : Row(Sheets.Wingmen, entity.Template, "Wingmen");

    /// <summary>Null for one whom the player doesn't know.</summary>
    public static ZPilotData? GetPilotData(long entityID)
    {
        if (entityID == 0 || WingmanEntity.Resolve(entityID) is not { } entity)
            return null;
        if (entity.Template != 0)
            return new ZPilotData(entity, GetPilotDesign(entity)!, entity.Template);
        Log.Error($"Template is 0 from pilot entity ID {entityID}");
        return null;
    }

    /// <summary>In the order of the account's list.</summary>
    public static List<ZPilotData> GetOwnedPilot() =>
        [.. (Account.WingmanBackpack ?? []).Select(id => GetPilotData(id.ID)).OfType<ZPilotData>()];

    /// <summary>The pilots who have joined the player's crew.</summary>
    public static List<ZPilotData> GetJoinedPilot() => GetOwnedPilot().FindAll(pilot => pilot.Entity!.Star > 0);

    /// <summary>True when the player has chosen the first pilot, one of those whom the bar offers to a new player.</summary>
    public static bool HasTutorialPilot() => GetOwnedPilot().Exists(pilot => Sheets.GameConfigs.TutorialWingman.Contains(pilot.DesignID));

    /// <summary>All pilots that a player can get, whether this player knows them or not.</summary>
    public static List<ZPilotData> GetAllPilot()
    {
        Dictionary<long, WingmanEntity> known = ByTemplate(Account.WingmanBackpack, WingmanEntity.Resolve, pilot => pilot.Template);
        return [.. Sheets.Wingmen.Where(row => row.Value.BarScore >= 1 || row.Value.LegendaryEnbale)
            .Select(row => new ZPilotData(known.GetValueOrDefault(row.Key), row.Value, row.Key))];
    }

    public static ZPilotData GetPilotDataInBar(long designID) =>
        new((Account.WingmanBackpack ?? []).Select(id => WingmanEntity.Resolve(id.ID)).FirstOrDefault(pilot => pilot?.Template == designID),
            Row(Sheets.Wingmen, designID, "Wingmen"), designID);

    /// <summary>Random pilots whom the player knows, each at most once.</summary>
    public static List<ZPilotData> GetRandomPilotData(int count)
    {
        ZPilotData[] known = [.. GetOwnedPilot()];
        Random.Shared.Shuffle(known);
        return [.. known.Take(count)];
    }

    public static long[] GetPilotListInLegendaryBar() =>
        [.. Sheets.Wingmen.Where(row => row.Value is { LegendaryEnbale: true, Rarity: WingmanRarity.Wrlegendary }).Select(row => row.Key)];

    public static ZPilotData GetDummyPilotData(long pilotDesignID) =>
        new(null, Row(Sheets.Wingmen, pilotDesignID, "Wingmen"), pilotDesignID);

    public static long GetMaxPilotStarLevel() => Sheets.GameConfigs.Star2LevelMax.Select(level => level.Star).DefaultIfEmpty().Max();

    /// <summary>A pilot's values as texts for the card.</summary>
    /// <param name="_plusLevel">Number of levels above the current one.</param>
    public static void GetPilotAtilityValue(
        ZPilotData _pilotData, out string _ShootingTechnique, out string _CriticalProb, out string _CriticalMultiplier, int _plusLevel)
    {
        Wingman design = _pilotData.Design;
        int levels = (_pilotData.Entity?.Lv ?? 1) - 1 + Math.Max(_plusLevel, 0);
        double damage = Math.Round((float)(100 * ZPilotData.DamageOf(design.MinST + design.STGrowing * levels) + 100),
            2, MidpointRounding.AwayFromZero);
        _ShootingTechnique = $"{damage:N0}%";
        _CriticalProb = $"{(design.MinCP + design.CPGrowing * levels) * 100:N2}%";
        _CriticalMultiplier = $"{(design.MinCM + design.CMGrowing * levels) * 100 + 100:N0}%";
    }

    public static bool IsPilotHasAnySkillUpgradable(ZPilotData pData)
    {
        for (int i = 0; i < pData.Design.UpgradeSkill.Count; i++)
            if (pData.LevelOfSkill(i) is > 0 and var level && level != pData.Design.UpgradeSkill[i].MaxLV
                && pData.UpgradeIDOf(i) is not 0 and var upgrade && IsUpgradeConsumedItemEnough(upgrade))
            {
                return true;
            }

        return false;
    }

    /// <summary>Bond points that a present gives a pilot; 0 for items that are no present.</summary>
    public static long GetReceivableTacit(long itemDesignID, long pilotDesignID)
    {
        if (!Sheets.Items.TryGetValue(itemDesignID, out Item? item))
            Log.Error($"Invalid item design ID {itemDesignID}");
        else if (!Sheets.Wingmen.TryGetValue(pilotDesignID, out Wingman? pilot))
            Log.Error($"Invalid pilot design ID {pilotDesignID}");
        else
            return GetReceivableTacit(item, itemDesignID, pilot);
        return 0;
    }

    /// <inheritdoc cref="GetReceivableTacit(long, long)"/>
    public static long GetReceivableTacit(Item itemDesign, long itemDesignID, Wingman pilotDesign) =>
        Sheets.GameConfigs.TacitOf(itemDesign, itemDesignID, pilotDesign);
}
