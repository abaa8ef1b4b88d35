/*
 * Plays an endless stage with the real design data and records which units appear while the first
 * boss is alive. The player and the boss are healed after each update, so the fight drags on until
 * the mileage reaches 1900. By then ordinary waves must have come, but none of the two stronger
 * kinds.
 */
namespace Zentor.Battle.Tests;

public sealed class EndlessRunTests
{
    /// <summary>Cudgels and Hornbeaks come later, or to whoever has felled the boss at once.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(1, 2.5)] // rushes while he is there
    public void Who_takes_long_for_the_first_boss_meets_nobody_worse(int seed, double rush)
    {
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(20100001, seed);
        ZWorld world = battle.World;
        HashSet<string> company = [];
        while (world.Mileage.CurrentMileage < (Fixed64)1900L)
        {
            battle.Update();
            ZEntity own = world.UserControl.Target!;
            // Healed before the boss is looked for, so the player also survives the way to him.
            own.Attributes!.HP.Value = own.Attributes.HP.Max;
            // Frames without a boss are skipped, so units met before he arrives do not count.
            if (world.Entities.Find(entity => entity.Tags.Any(ZTags.BOSS)) is not { } boss)
                continue;
            boss.Attributes!.HP.Value = boss.Attributes.HP.Max;
            // Set again in each frame with the boss, so the rush lasts as long as he does.
            world.Mileage._Modifier.TarValue = (Fixed)rush;
            company.UnionWith(world.Entities.Where(entity => entity.Tags.Any(ZTags.UNIT)).Select(entity => entity.Asset));
        }

        Assert.Contains("barb", company); // the waves go on
        Assert.DoesNotContain("cudgel", company);
        Assert.DoesNotContain("hornbeak", company);
    }
}
