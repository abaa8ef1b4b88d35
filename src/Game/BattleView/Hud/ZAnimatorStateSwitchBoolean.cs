using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>An effect that is there or isn't; what is below its object moves by itself.</summary>
public class ZAnimatorStateSwitchBoolean : Component
{
    [FromTemplate] private readonly SceneObject m_Animator = null!;

    public virtual void EnableSwitch(bool state) => m_Animator.SetActive(state);
}
