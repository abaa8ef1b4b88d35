using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.BattleView;

/// <summary>How the skills of a battle are heard.</summary>
public static class ZWorldConfigExtensions
{
    extension(ZWorldConfig)
    {
        /// <summary>What is called out when the skill is used; null for nothing.</summary>
        public static string? GetSkillYellingWord(long skillId) =>
            ZContentManager.Assets.GetSkill(skillId) is { YellID: > 0 } shown ? shown.Yell : null;

        public static SoundClip? GetSkillSound(int skillID) => ZContentManager.Assets.GetSkill(skillID).SoundClip;
    }
}
