using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>A pilot in the lobby: one whom the player knows, or a preview without an entity.</summary>
public sealed class ZPilotData(WingmanEntity? entity, Wingman design, long designID)
{
    public readonly WingmanEntity? Entity = entity;
    public readonly Wingman Design = design;
    public readonly long DesignID = designID;

    public double ShootingTechique => AtLevel(Design.MinST, Design.STGrowing);

    public double CriticalProb => AtLevel(Design.MinCP, Design.CPGrowing);

    public double CriticalMultiplier => AtLevel(Design.MinCM, Design.CMGrowing);

    /// <summary>The share by which the pilot raises an aircraft's damage.</summary>
    public double ShootingDamage => DamageOf(ShootingTechique);

    internal ZUtility.PilotAbility Ability => new(ShootingDamage, CriticalProb, CriticalMultiplier);

    /// <summary>Damage per second as cards show it.</summary>
    public double TotalDPS => Entity == null ? 0 : ZentorDocument.Instance!.BattleConfigs.ShowWingmanPower * ShootingDamage;

    /// <summary>Bond experience from the present star to the next one; 0 at the last.</summary>
    public long NextStarNeeds => GetNextStarNeeds(Entity?.Star ?? 0);

    /// <summary>Bond experience that is missing to the last star.</summary>
    public long ToLastStar => Design.StarInfo.Skip(Entity?.Star ?? 0).Sum(star => star.STU) - (Entity?.SExp ?? 0);

    internal static double DamageOf(double technique)
    {
        BattleConfig config = ZentorDocument.Instance!.BattleConfigs;
        return config.RC * (technique - config.SC) / (technique + config.GC);
    }

    /// <inheritdoc cref="NextStarNeeds"/>
    public long GetNextStarNeeds(int star) => star < Design.StarInfo.Count ? Design.StarInfo[star].STU : 0;

    /// <summary>Total bond experience: that of all earlier stars, and that of the current one.</summary>
    public long GetTotalSExp(int level, long exp) => exp + Design.StarInfo.Take(level).Sum(star => star.STU);

    /// <summary>Splits total bond experience into star and experience.</summary>
    public void GetSLevelSExp(long totalExp, out int level, out long exp)
    {
        level = 0;
        exp = 0;
        for (int i = 0; i < Design.StarInfo.Count; i++)
        {
            level = i;
            exp = totalExp;
            if (totalExp < Design.StarInfo[i].STU)
                return;
            exp = totalExp -= Design.StarInfo[i].STU;
        }
    }

    /// <summary>Adds the pilot's skills to an aircraft for a battle.</summary>
    public void Override(AircraftInfo target)
    {
        if (Entity == null)
            throw new InvalidOperationException($"pilot {DesignID} is only a preview");
        var own = new PilotOverrideInfo();
        for (int i = 0; i < Design.UpgradeSkill.Count; i++)
        {
            int level = LevelOfSkill(i);
            if (UpgradeOf(i) is { } upgrade)
                own.Skills.AddRange(SkillsOf(upgrade).Select(id => new LevelID { ID = id, LV = level }));
        }

        own.Skills.AddRange(Design.SkillID.Select(id => new LevelID { ID = id, LV = Entity.Lv }));
        target.PilotOverrideInfo = own;
        target.WingManID = Entity.Template;
        target.WingManLV = Entity.Lv;
    }

    /// <summary>Level of a skill; 0 when the pilot hasn't learnt it.</summary>
    internal int LevelOfSkill(int index) => Entity == null ? 0 : index == 0 ? Entity.SLv1 : Entity.SLv2;

    /// <summary>Upgrade row of a skill's current level; 0 for none.</summary>
    internal long UpgradeIDOf(int index) =>
        index < Design.UpgradeSkill.Count && LevelOfSkill(index) is >= 1 and var level
        && level <= Design.UpgradeSkill[index].UpgradeID.Count
            ? Design.UpgradeSkill[index].UpgradeID[level - 1] : 0;

    private Upgrade? UpgradeOf(int index) =>
        ZentorDocument.Instance!.Upgrades.TryGetValue(UpgradeIDOf(index), out Upgrade? upgrade) ? upgrade : null;

    private IEnumerable<long> SkillsOf(Upgrade upgrade) => upgrade.SIDTypeCase switch
    {
        Upgrade.SIDTypeOneofCase.SIDListStars =>
            (upgrade.SIDListStars.List.LastOrDefault(step => step.Star <= Entity!.Star) ?? upgrade.SIDListStars.List.FirstOrDefault())?.ID
            ?? [],
        Upgrade.SIDTypeOneofCase.SIDList => upgrade.SIDList.ID,
        Upgrade.SIDTypeOneofCase.SID => [upgrade.SID],
        _ => [],
    };

    private double AtLevel(double least, double growing) => Entity == null ? 0 : least + growing * (Entity.Lv - 1);
}
