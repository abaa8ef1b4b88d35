using Zentor.Design;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Finds the rank that unlocks a skill of the leader.</summary>
    public sealed class ZLeaderSkillSetting : ISingleton<ZLeaderSkillSetting>
    {
        /// <summary>The rank; 0 for a skill without one, -1 for an id that is no skill of the leader.</summary>
        public long GetCommissionID(long SkillDesignID) =>
            Sheets.PlayerSkills.ContainsKey(SkillDesignID) ? ZSkillData.GetUnlockCommissionLevel(SkillDesignID) : -1;
    }

    /// <summary>Lowest and highest levels of skills.</summary>
    public sealed class ZLeaderAndWingmanSkillLevelMax : ISingleton<ZLeaderAndWingmanSkillLevelMax>
    {
        public long GetWingmanSkillLevelMin() => 1;

        public long GetLeaderSkillLevelMin() => 1;

        /// <summary>0 when the pilot has no such skill.</summary>
        public long GetWingmanSkillLevelMax(long wingmanDesignID, int wingmanSkillIndex) =>
            Sheets.Wingmen.TryGetValue(wingmanDesignID, out Wingman? pilot)
            && wingmanSkillIndex >= 0 && wingmanSkillIndex < pilot.UpgradeSkill.Count
                ? pilot.UpgradeSkill[wingmanSkillIndex].MaxLV : 0;

        public long GetLeaderSkillLevelMax(long skillDesignID) =>
            Sheets.PlayerSkills.TryGetValue(skillDesignID, out PlayerSkill? skill) ? skill.UpgradeSkill.FirstOrDefault()?.MaxLV ?? 0 : 0;
    }
}
