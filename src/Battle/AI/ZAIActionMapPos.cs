namespace Zentor.Battle;

/// <summary>Scrolls the ground at a given speed up to a position.</summary>
public sealed class ZAIActionMapPos : ZAIAction
{
    public Fixed Position;
    public Fixed Speed;

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.SetCustomSpeedToPosition(Position, Speed);

    public static ZAIActionMapPos Create(Design.MapRateToPosition rate) => new() { Position = rate.Position, Speed = rate.Rate };
}
