using Zentor.Design;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Which rank teaches which leader skill.</summary>
    public sealed class ZLeaderSkillSetting : ISingleton<ZLeaderSkillSetting>
    {
        /// <summary>0 for a skill that no rank teaches, -1 for an id that is no leader skill.</summary>
        public long GetCommissionID(long SkillDesignID) =>
            Sheets.PlayerSkills.ContainsKey(SkillDesignID) ? ZSkillData.GetUnlockCommissionLevel(SkillDesignID) : -1;
    }

    /// <summary>From where to where skills can be raised.</summary>
    public sealed class ZLeaderAndWingmanSkillLevelMax : ISingleton<ZLeaderAndWingmanSkillLevelMax>
    {
        public long GetWingmanSkillLevelMin() => 1;

        public long GetLeaderSkillLevelMin() => 1;

        /// <summary>0 when the pilot has no such skill.</summary>
        public long GetWingmanSkillLevelMax(long wingmanDesignID, int wingmanSkillIndex) =>
            Sheets.Wingmen.TryGetValue(wingmanDesignID, out Wingman? pilot) && wingmanSkillIndex >= 0 && wingmanSkillIndex < pilot.UpgradeSkill.Count ? pilot.UpgradeSkill[wingmanSkillIndex].MaxLV : 0;

        public long GetLeaderSkillLevelMax(long skillDesignID) =>
            Sheets.PlayerSkills.TryGetValue(skillDesignID, out PlayerSkill? skill) ? skill.UpgradeSkill.FirstOrDefault()?.MaxLV ?? 0 : 0;
    }
}
