using Zentor.Core;

namespace Zentor.Battle;

/// <summary>A trigger whose check selects entities that the skill's effects can take as their targets.</summary>
public abstract class SkillSelectableTrigger : SkillTrigger
{
    /// <summary>The entities that the last check matched; null once the skill has fired.</summary>
    public List<ZEntity>? Actives;

    public override void Reset(ZSkillBase skill)
    {
        PoolFactory.Return(Actives);
        Actives = null;
    }

    public override void Restart()
    {
        PoolFactory.Return(Actives);
        Actives = null;
    }
}
