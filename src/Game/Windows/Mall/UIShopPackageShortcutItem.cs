using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A button outside the shop that leads to a package, with the time that is left.</summary>
public sealed class UIShopPackageShortcutItem : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIImage _imagePackage = null!;

    /// <summary>What lies on packages for a level or a rank.</summary>
    [FromTemplate] private readonly UIMallPackageEffect _seal = null!;
    [FromTemplate] private readonly SceneObject _goNormalPackageInfoRoot = null!;
    [FromTemplate] private readonly SceneObject _goBarPackageInfoRoot = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly Countdown _textCountDown = null!;

    /// <summary>The time with its ground.</summary>
    [FromTemplate] private readonly SceneObject _goCountDown = null!;

    [FromTemplate] private readonly UIHighlight _uiHighLightFree = null!;

    private Action? _onClickAction;

    public void SetOnClickAction(Action action) => _onClickAction = action;

    public void ShowShopContent(long shopSettingDesignID)
    {
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(shopSettingDesignID);
        ZUtility.SetCachedSprite(_imagePackage, content.PackageShortCutImageAddr, false).Forget();
        _seal.Assign(content);
        _goNormalPackageInfoRoot.SetActive(content.PackageType == UIPackageType.Normal);
        _goBarPackageInfoRoot.SetActive(content.PackageType == UIPackageType.Bar);
        _textName.Text = content.Name;
    }

    /// <param name="seconds">Seconds that are left; below 0 for no limit.</param>
    public void ShowCountDown(long seconds)
    {
        _goCountDown.SetActive(seconds >= 0);
        _textCountDown.Begin(seconds);
    }

    public void SetUIHighLightNodeName(string nodeName) => _uiHighLightFree.Assign(nodeName);

    protected override void OnCreated() => _btn.Click.Add(() => _onClickAction?.Invoke());
}
