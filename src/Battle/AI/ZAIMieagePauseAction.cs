namespace Zentor.Battle;

/// <summary>Stops or resumes the counting of the distance flown.</summary>
public sealed class ZAIMieagePauseAction : ZAIAction
{
    public bool IsPause;

    public override void Invoke(ZSkillBase skill) => skill.World.Mileage.Pause(IsPause);

    public static ZAIMieagePauseAction Create(bool isPause) => new() { IsPause = isPause };
}
