using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Something that came back in the hold, marked with what it was given for. It jumps in when its turn comes.</summary>
public sealed class UIBattleRewardItem : UIRewardItem
{
    [FromTemplate] private readonly UIImage _firstImage = null!;
    [FromTemplate] private readonly UIImage _SImage = null!;
    [FromTemplate] private readonly UIImage _bonusImage = null!;

    /// <summary>All that is seen. It moves by itself when it is switched on.</summary>
    [FromTemplate] private readonly SceneObject _animatedNode = null!;

    public enum Type
    {
        Default = 0,

        /// <summary>For the first time that the stage was won.</summary>
        First = 1,

        /// <summary>For an S.</summary>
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
