/*
 * Checks with the real design data that the extra guns from a firepower item disappear again,
 * whether the aircraft stays in control or hands over to the next pilot. The item is dropped on
 * the aircraft, the gun skill must show up within two seconds, and twelve seconds later it must be
 * gone.
 */
namespace Zentor.Battle.Tests;

public sealed class FirepowerTests
{
    /// <summary>Whoever waits for another turn is inactive, and most skills of that aircraft are off.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_guns_of_a_firepower_drop_leave_with_its_power(bool handsOver)
    {
        const int Firepower = 60000001, Guns = 25;
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(20000101, 1);
        ZWorld world = battle.World;
        battle.Run(FixedTime.FramesPerSecond);
        // Held on to, because after a change of pilot the control target may be another aircraft.
        ZEntity aircraft = world.UserControl.Target!;
        // The item is given directly, so no drop table is drawn and an empty drop effect will do.
        new ZEffectDrop().Drop(aircraft, [ItemProb.ParseAsBattleItem(default, Firepower, ZLevel.One)]);
        battle.Run(2 * FixedTime.FramesPerSecond);
        // Without this check the last assertion would also pass if the guns had never come.
        Assert.Contains(aircraft.Skills!, skill => skill.ID == Guns);

        if (handsOver)
            world.Call(ZCalls.NextPilot);
        battle.Run(12 * FixedTime.FramesPerSecond);
        // Shows that the change of pilot really took place, or did not.
        Assert.Equal(handsOver, aircraft.IsInactive);
        Assert.DoesNotContain(aircraft.Skills!, skill => skill.ID == Guns);
    }
}
