using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.BattleView;

/// <summary>Words and sounds of a battle's skills.</summary>
public static class ZWorldConfigExtensions
{
    extension(ZWorldConfig)
    {
        /// <summary>The words that the pilot calls out with the skill; null for none.</summary>
        public static string? GetSkillYellingWord(long skillId) =>
            ZContentManager.Assets.GetSkill(skillId) is { YellID: > 0 } shown ? shown.Yell : null;

        public static SoundClip? GetSkillSound(int skillID) => ZContentManager.Assets.GetSkill(skillID).SoundClip;
    }
}
