using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Another name. Whoever needs one stores "hideCloseButton" in the window's data: then there is no way out without it.</summary>
public sealed class UIPlayerRenameWindow : UIGenericWindow
{
    private const int BadNameTitle = 800050001, BadName = 800050023;

    [FromTemplate] private readonly UITextInput _input = null!;
    [FromTemplate] private readonly UIButton _closeBtn = null!;
    [FromTemplate] private readonly UIButton _confirmBtn = null!;

    private bool MustChoose => !string.IsNullOrEmpty(GetData<string>("hideCloseButton"));

    public override Task GoBack() => MustChoose ? Task.CompletedTask : Close();

    /// <summary>Says so, too.</summary>
    internal static bool IsBad(string name)
    {
        if (!BadWords.Contains(name))
            return false;
        ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd { DisplayStyle = UIMessageWindow.DisplayStyle.Warning, Title = LocalizationManager.Get(BadNameTitle), Msg = LocalizationManager.Get(BadName) });
        return true;
    }

    protected override void OnWindowAwake()
    {
        _confirmBtn.Click.Add(ButtonConfirmOnClick);
        _input.Changed.Add(name => _confirmBtn.Interactable = name.Length > 0);
    }

    protected override void OnOpening()
    {
        _input.Text = ZClient.Account?.PlayerName ?? "";
        _closeBtn.Interactable = !MustChoose;
    }

    protected override void OnDataChanged(string key, object? oldData, object? newData) => _closeBtn.Interactable = !MustChoose;

    /// <summary>A refused name stays for correction.</summary>
    private async Task ButtonConfirmOnClick()
    {
        if (!IsBad(_input.Text) && (await ZClient.Instance!.PlayerChangeName(_input.Text)).Succeed())
            await Close();
    }
}
