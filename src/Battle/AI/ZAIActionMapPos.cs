namespace Zentor.Battle;

/// <summary>Lets the ground run at a speed of its own up to a position.</summary>
public sealed class ZAIActionMapPos : ZAIAction
{
    public Fixed Position;
    public Fixed Speed;

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.SetCustomSpeedToPosition(Position, Speed);

    public static ZAIActionMapPos Create(Design.MapRateToPosition rate) => new() { Position = rate.Position, Speed = rate.Rate };
}
