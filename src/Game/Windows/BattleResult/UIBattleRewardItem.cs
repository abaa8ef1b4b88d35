using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A reward of a flight, with a mark for its reason.</summary>
public sealed class UIBattleRewardItem : UIRewardItem
{
    [FromTemplate] private readonly UIImage _firstImage = null!;
    [FromTemplate] private readonly UIImage _SImage = null!;
    [FromTemplate] private readonly UIImage _bonusImage = null!;

    /// <summary>The visible part. It animates itself when it is activated.</summary>
    [FromTemplate] private readonly SceneObject _animatedNode = null!;

    public enum Type
    {
        Default = 0,

        /// <summary>Reward for the first victory in the stage.</summary>
        First = 1,

        /// <summary>Reward for an S grade.</summary>
        S = 2,

        Bonus = 3,
    }

    public void SetReward(CoreID id, int amount) => SetReward(new UIRewardWindow.RewardData(id, amount));

    public void SetType(Type type)
    {
        _firstImage.Object.SetActive(type == Type.First);
        _SImage.Object.SetActive(type == Type.S);
        _bonusImage.Object.SetActive(type == Type.Bonus);
    }

    public void ShowAnimated() => _animatedNode.SetActive(true);
}
