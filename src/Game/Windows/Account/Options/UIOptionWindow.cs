using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The menu of all settings.</summary>
public sealed class UIOptionWindow : UIGenericWindow
{
    [FromTemplate] private readonly SceneObject _problemReturn = null!;

    private static string _ProblemReturnURL => Configuration.ResolveConfiguration<ServerConfiguration>()?.ProblemReturnUrl ?? "";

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

    [BoundInTemplate]
    public void ButtonProblemReturnOnClick() => Browser.Open(_ProblemReturnURL);

    protected override void OnOpening()
    {
        _problemReturn.SetActive(_ProblemReturnURL.Length > 0);
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Option);
        UIWindowManager.Instance!.CloseAllWindows(false, WindowName).Forget();
    }
}
