using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Rewards for some places of a rank, and the ranks by which they rise.</summary>
public sealed class UIPVPPayLine : Component
{
    [FromTemplate] private readonly UIStageReward _reward = null!;
    [FromTemplate] private readonly SceneObject _one = null!;
    [FromTemplate] private readonly SceneObject _two = null!;

    /// <param name="ranks">Number of ranks, from 0 to 2.</param>
    public void Show(string title, long giveID, Sprite? medal, Sprite? ground, int ranks)
    {
        _reward.SetTitle(title);
        if (medal != null)
            _reward.SetTitleSprite(medal);
        if (ground != null)
            _reward.SetBGSprite(ground);
        _reward.Assign(giveID, false).Forget($"{this}, {giveID}");
        _one.SetActive(ranks == 1);
        _two.SetActive(ranks == 2);
    }
}
