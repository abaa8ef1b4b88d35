using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>One reward of a stage, with a mark when the player has it.</summary>
public sealed class UIStageRewardItem : UIRewardItem
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _firstClear = null;

    /// <summary>Shown while the reward can still be won.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _extraRewardEffect = null;

    public void SetClear(bool clear)
    {
        _firstClear?.SetActive(clear);
        SetExtraRewardEffectActive(!clear);
    }

    public void SetExtraRewardEffectActive(bool set) => _extraRewardEffect?.SetActive(set);
}
