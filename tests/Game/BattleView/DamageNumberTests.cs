/*
 * Reports ten hits in one go and checks how many numbers appear, how they grow and that they are
 * gone a second later. The quality is a global setting: it is set before the battle is built and
 * put back in the finally block, so that a failed check can't change later tests.
 */
using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class DamageNumberTests
{
    [Theory]
    [InlineData(Quality.High, 10)]
    [InlineData(Quality.Low, 4)]
    public void Each_hit_shows_its_number_as_far_as_the_quality_allows(Quality quality, int shown)
    {
        Quality usual = Graphics.Quality;
        try
        {
            using var battle = new BattleScene(BattleScene.Training, settled: false, before: () => Graphics.Quality = quality);
            battle.Game.Do(() =>
            {
                for (int i = 0; i < 10; i++) // the last one kills
                    battle.Scene.OnEntityGotDamage(new ZGotDamageArg(
                        new ZEntity { Transform = new ZTransform(), Phases = i < 9 ? 0 : ZEntityPhases.Dead },
                        new ZDamage(1234.9, 0), new FVector2(i - 5, 3)));
            });
            List<ZGotDamageBehaviour> numbers = battle.Scene.GeneralRect.Object.AllBelow<ZGotDamageBehaviour>();
            Assert.Equal(shown, numbers.Count);
            // The damage of 1234.9 is cut to whole points, not rounded up to 1235.
            Assert.All(numbers, number => Assert.Equal("1234", number.m_TextComponent.Text));

            battle.Game.Step(0.05);
            Func<int, float> growth = numbers[0].m_TextComponent.Growth!;
            // At high quality the figures grow one after the other: after 0.05 seconds index 0 is
            // ahead of index 1, and index 3, the last figure of 1234, hasn't begun. At low quality
            // this must not hold.
            Assert.Equal(quality == Quality.High, growth(0) > growth(1) && growth(3) == 0);
            battle.Game.Wait(1);
            Assert.Empty(battle.Scene.GeneralRect.Object.AllBelow<ZGotDamageBehaviour>());
            Assert.Empty(battle.Game.Errors);
        }
        finally
        {
            Graphics.Quality = usual;
        }
    }
}
