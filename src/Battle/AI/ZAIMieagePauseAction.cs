namespace Zentor.Battle;

/// <summary>Stops the journey through the stage or lets it go on.</summary>
public sealed class ZAIMieagePauseAction : ZAIAction
{
    public bool IsPause;

    public override void Invoke(ZSkillBase skill) => skill.World.Mileage.Pause(IsPause);

    public static ZAIMieagePauseAction Create(bool isPause) => new() { IsPause = isPause };
}
