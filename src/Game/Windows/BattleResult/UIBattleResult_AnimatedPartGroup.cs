using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A group of parts that appear one after the other, or shortly after each other.</summary>
public abstract class UIBattleResult_AnimatedPartGroup : UIBattleResult_AnimatedPart
{
    [FromTemplate] private readonly UIBattleResult_AnimatedPart[] _animatedParts = [];
    [FromTemplate] private readonly bool _animateSequential = false;

    /// <summary>Seconds between the starts of two parts.</summary>
    [FromTemplate] private readonly float _animateDuration = 0;

    private bool _isHurried;

    public override async Task Animate(UIBattleResult_Context context)
    {
        await base.Animate(context);
        foreach (UIBattleResult_AnimatedPart part in _animatedParts)
        {
            if (!part.IsRunning)
                continue;
            Task animation = Play(part, context);
            if (_animateSequential || part.Exclusive)
                await animation;
            else
                await Wait.RealSeconds(_isHurried ? 0 : _animateDuration, Disabled);
        }
    }

    /// <summary>Shows its parts at once, because the player has pressed.</summary>
    internal virtual void Hurry()
    {
        _isHurried = true;
        EndTimeline();
    }

    /// <summary>Shows a part. An error is logged, so that the player can still leave the page.</summary>
    private async Task Play(UIBattleResult_AnimatedPart part, UIBattleResult_Context context)
    {
        try
        {
            await part.Animate(context);
        }
        catch (OperationCanceledException)
        {
            Disabled.ThrowIfCancellationRequested();
        }
        catch (Exception error)
        {
            Log.Error(error, $"{part} can't be animated");
        }
    }
}
