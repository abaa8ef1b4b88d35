/*
 * Keeps the button hidden and inactive from OnCreated until the group's Animate has finished, then
 * fades it in. A page without a button counts as ready as soon as it runs.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A page of the result. Its button appears after all parts.</summary>
public abstract class UIBattleResult_Pagination : UIBattleResult_AnimatedPartGroup
{
    [FromTemplate(Optional = true)] private readonly CanvasGroup? _actionCanvasGroup = null;

    /// <summary>True when the player can go on.</summary>
    public bool IsReady => IsRunning && _actionCanvasGroup is not { BlocksTouches: false };

    public override async Task Animate(UIBattleResult_Context context)
    {
        // Waits only for sequential or exclusive parts to end; others are just started, so the
        // button can appear while they still move.
        await base.Animate(context);
        if (_actionCanvasGroup == null)
            return;
        _actionCanvasGroup.Object.SetActive(true);
        await FadeIn(_actionCanvasGroup).Task;
    }

    public void DisableAction()
    {
        if (_actionCanvasGroup != null)
            _actionCanvasGroup.BlocksTouches = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (_actionCanvasGroup == null)
            return;
        Hide(_actionCanvasGroup);
        _actionCanvasGroup.Object.SetActive(false);
    }
}
