namespace Zentor.Battle;

/// <summary>Stops the journey through the stage or lets it go on.</summary>
public sealed class ZEffectMileageOperation : ZEffect
{
    public bool IsPause;

    public override void Assign(ZSkill skill, in ZTargets tar) => skill.World.Mileage.Pause(IsPause);

    public static ZEffectMileageOperation Create(bool isPause) => new() { IsPause = isPause };
}
