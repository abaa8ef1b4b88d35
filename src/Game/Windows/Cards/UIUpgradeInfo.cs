using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>What is to be known of the thing that is chosen in a list. Without one that the player has, a placeholder says so.</summary>
public abstract class UIUpgradeInfo : Component
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goInfo = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;

    protected void Show(ZUpgradeData? data, int? ownLevel)
    {
        _goNoInfo?.SetActive(ownLevel == null);
        _goInfo?.SetActive(ownLevel != null);
        if (_textName != null)
            _textName.Text = data?.GetName(ownLevel ?? 1) ?? "";
        if (_textDesc != null)
            _textDesc.Text = data?.GetDesc(ownLevel ?? 1) ?? "";
    }
}
