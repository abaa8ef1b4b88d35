namespace Zentor.Battle;

/// <summary>Gives the ground its ordinary speed back.</summary>
public sealed class ZAIActionMapResume : ZAIAction
{
    public static readonly ZAIActionMapResume Default = new();

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.ResumeSpeed();
}
