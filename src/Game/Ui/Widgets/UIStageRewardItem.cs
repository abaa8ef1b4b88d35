using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>One reward of a stage, marked once it was won.</summary>
public sealed class UIStageRewardItem : UIRewardItem
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _firstClear = null;

    /// <summary>Seen while the reward is still to be won.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _extraRewardEffect = null;

    public void SetClear(bool clear)
    {
        _firstClear?.SetActive(clear);
        SetExtraRewardEffectActive(!clear);
    }

    public void SetExtraRewardEffectActive(bool set) => _extraRewardEffect?.SetActive(set);
}
