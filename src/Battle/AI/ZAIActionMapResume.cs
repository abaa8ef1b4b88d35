namespace Zentor.Battle;

/// <summary>Scrolls the ground at the stage's speed again.</summary>
public sealed class ZAIActionMapResume : ZAIAction
{
    public static readonly ZAIActionMapResume Default = new();

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.ResumeSpeed();
}
