using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Switches an effect on and off; the objects below it animate themselves.</summary>
public class ZAnimatorStateSwitchBoolean : Component
{
    [FromTemplate] private readonly SceneObject m_Animator = null!;

    public virtual void EnableSwitch(bool state) => m_Animator.SetActive(state);
}
