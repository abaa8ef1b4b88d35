using Zentor.Core;
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows the rewards of the film after a flight. The opener fills it and can wait until it is closed.</summary>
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

    /// <summary>Completed when the window is closed. Call it after the window was opened, because opening completes earlier ones.</summary>
    public Task<bool> WaitFinish() => _finish.Next;

    [BoundInTemplate]
    public Task OnUIOkClicked() => Close();

    protected override void OnOpened() => _finish.Come();

    protected override void OnClosed()
    {
        base.OnClosed();
        _finish.Come();
    }

    protected override void OnWindowDestroy() => _finish.Come(); // completes the task also when the window is destroyed
}
