using Zentor.Core;
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>What the film after a flight has brought. Whoever opened it fills it and may wait until it was looked at.</summary>
public sealed class UIADBonusRewardReceivedWindow : ADBonusRewards
{
    private readonly Occasion _finish = new();

    public void Setup(RewardItem[]? rewardItems)
    {
        if (rewardItems == null)
            Log.Error("UIADBonusRewardReceivedWindow.Setup(): rewardItems is null!");
        else
            ShowRewards(rewardItems);
    }

    /// <summary>Over when the window has closed. To be asked after it was opened: opening answers whoever waited before.</summary>
    public Task<bool> WaitFinish() => _finish.Next;

    [BoundInTemplate]
    public Task OnUIOkClicked() => Close();

    protected override void OnOpened() => _finish.Come();

    protected override void OnClosed()
    {
        base.OnClosed();
        _finish.Come();
    }

    protected override void OnWindowDestroy() => _finish.Come(); // nobody waits for a window that is gone
}
