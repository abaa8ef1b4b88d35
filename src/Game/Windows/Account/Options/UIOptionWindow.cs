/*
 * Opens the separate settings windows and runs two panels of its own, for gift codes and for
 * privacy. OpenOrCloseWindow moves both panels: the root decides whether a panel is there at all,
 * and the content is what grows and shrinks. GoBack relies on the active state of the roots to
 * choose between closing a panel and closing the window. OnOpening resets both panels, so that the
 * window starts with just the menu.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The menu of all settings, with two panels that open above it: one to enter a gift code, one about privacy.</summary>
public sealed class UIOptionWindow : UIGenericWindow
{
    private const int ComingSoon = 841000500;
    private const float ZoomSeconds = 0.3f;

    /// <summary>False where nobody gives out codes: the menu ends with the row that has no entry for them.</summary>
    [FromTemplate] private readonly bool IsExchangeCodeEnable = true;

    [FromTemplate] private readonly SceneObject _goExchangeCodeEnable = null!;
    [FromTemplate] private readonly SceneObject _goExchangeCodeDisable = null!;

    /// <summary>One in each of the two rows. Hidden without an address.</summary>
    [FromTemplate] private readonly SceneObject[] _problemReturn = null!;

    [FromTemplate] private readonly SceneObject _goRedeemCodeWindowRoot = null!;
    [FromTemplate] private readonly SceneObject _goRedeemCodeWindowContent = null!;
    [FromTemplate] private readonly UITextInput _textInput = null!;
    [FromTemplate] private readonly SoundClip _openRedeemCodeSound = null!;
    [FromTemplate] private readonly SceneObject _goPrivacyWindowRoot = null!;
    [FromTemplate] private readonly SceneObject _goPrivacyWindowContent = null!;

    /// <summary>
    /// Empty when there is no configuration or no address in it. OnOpening then hides the entries
    /// that lead here.
    /// </summary>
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

    [BoundInTemplate]
    public void ButtonRedeemCodeOnClick()
    {
        AudioManager.PlaySound(_openRedeemCodeSound);
        // Removes what was typed the last time, as the panel is reused.
        _textInput.Text = "";
        OpenOrCloseWindow(_goRedeemCodeWindowRoot, _goRedeemCodeWindowContent, isOpen: true);
        // Comes after opening, which has made the root active at once, though the content is still
        // growing.
        _textInput.Focus();
    }

    [BoundInTemplate]
    public void ButtonRedeemCodeCancelOnClick() => OpenOrCloseWindow(_goRedeemCodeWindowRoot, _goRedeemCodeWindowContent, isOpen: false);

    /// <summary>The servers redeem no codes yet.</summary>
    [BoundInTemplate]
    public void ButtonRedeemCodeConfirmOnClick()
    {
        // The entered text isn't read; the player gets only the message, and the panel closes.
        TellComingSoon();
        ButtonRedeemCodeCancelOnClick();
    }

    [BoundInTemplate]
    public void ButtonPrivacyOnClick() => OpenOrCloseWindow(_goPrivacyWindowRoot, _goPrivacyWindowContent, isOpen: true);

    [BoundInTemplate]
    public void ButtonPrivacyConfirmOnClick() => OpenOrCloseWindow(_goPrivacyWindowRoot, _goPrivacyWindowContent, isOpen: false);

    internal static void TellComingSoon() => ZUtility.ShowFloatingWindow(LocalizationManager.Get(ComingSoon), showIcon: true);

    /// <summary>Closes the panel that is open, and else the window.</summary>
    public override Task GoBack()
    {
        // A root stays active until its shrinking has ended, so going back during that time
        // restarts the closing of the panel and leaves the window open.
        if (_goRedeemCodeWindowRoot.ActiveSelf)
            ButtonRedeemCodeCancelOnClick();
        else if (_goPrivacyWindowRoot.ActiveSelf)
            ButtonPrivacyConfirmOnClick();
        else
            return Close();
        return Stepped;
    }

    protected override void OnWindowAwake()
    {
        // Exactly one of the two rows is active.
        _goExchangeCodeEnable.SetActive(IsExchangeCodeEnable);
        _goExchangeCodeDisable.SetActive(!IsExchangeCodeEnable);
    }

    protected override void OnOpening()
    {
        // Skips the zoom, so a panel left open earlier is gone at once instead of shrinking in
        // view.
        OpenOrCloseWindow(_goRedeemCodeWindowRoot, _goRedeemCodeWindowContent, isOpen: false, skipTween: true);
        OpenOrCloseWindow(_goPrivacyWindowRoot, _goPrivacyWindowContent, isOpen: false, skipTween: true);
        foreach (SceneObject entry in _problemReturn)
            entry.SetActive(_ProblemReturnURL.Length > 0);
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Option);
        UIWindowManager.Instance!.CloseAllWindows(false, WindowName).Forget();
    }

    /// <summary>Lets a panel grow until it is there, or shrink until it is gone.</summary>
    private static void OpenOrCloseWindow(SceneObject root, SceneObject content, bool isOpen, bool skipTween = false)
    {
        // Ends a zoom that is still running. Otherwise, reopening a panel while it shrinks would
        // let the earlier Finish hide it again.
        Tween.KillAll(content);
        if (isOpen)
        {
            // The root must be active before the content can be seen growing. Closing sets no
            // start size, so a panel closed halfway shrinks from the size it has.
            root.SetActive(true);
            content.Transform.LocalScale = Vector3.Zero;
        }

        if (skipTween)
            Finish();
        else
            content.Transform.ScaleTo(isOpen ? 1 : 0, ZoomSeconds).Unscaled().OnComplete(Finish);

        // Sets the end state for both ways. On closing, the root is switched off only here, so the
        // shrinking stays visible. Without a zoom this is the only step that sets the scale for
        // closing.
        void Finish()
        {
            content.Transform.LocalScale = isOpen ? Vector3.One : Vector3.Zero;
            root.SetActive(isOpen);
        }
    }
}
