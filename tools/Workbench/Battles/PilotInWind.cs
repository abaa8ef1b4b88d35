using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Workbench.Battles;

/// <summary>
/// Lets gusts take another pilot aside, as they do with players. In the game it is the picture that pushes; a battle without one
/// has to be told.
/// </summary>
internal sealed class PilotInWind(IBattlePilot pilot) : IBattlePilot
{
    private const int Gust = 264;
    private static readonly FVector2 _way = new((Fixed)1.5f, Fixed.Zero);

    public FVector2 Steer(ZWorld world, ZEntity aircraft)
    {
        FVector2 goal = pilot.Steer(world, aircraft);
        if (aircraft.Buffs?.Find(buff => buff.ID == Gust) is not { } gust)
            return goal;
        float age = (float)(gust.Duration - (gust.Timestamp - world.Timer.Now));
        return goal + _way * (Fixed)BuffGust.StrengthAt(age, (float)gust.Duration);
    }

    public ZCalls Press(ZWorld world) => pilot.Press(world);
}
