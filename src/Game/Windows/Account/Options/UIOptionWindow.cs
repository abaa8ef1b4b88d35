using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The menu of all settings.</summary>
public sealed class UIOptionWindow : UIGenericWindow
{
    [BoundInTemplate]
    public void ButtonGameSettingOnClick() => ZUtility.Open<UIOptionGameSettingWindow>();

    [BoundInTemplate]
    public void ButtonAccountOnClick() => ZUtility.Open<UIOptionAccountWindow>();

    [BoundInTemplate]
    public void ButtonHelpOnClick() => ZUtility.Open<UIOptionHelpWindow>();

    [BoundInTemplate]
    public void ButtonNoticeOnClick() => ZUtility.Open<UIOptionNoticeWindow>();

    [BoundInTemplate]
    public void ButtonOtherOnClick() => ZUtility.Open<UIOptionOtherWindow>();

    protected override void OnOpening()
    {
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Option);
        UIWindowManager.Instance!.CloseAllWindows(false, WindowName).Forget();
    }
}
