/*
 * Leads a new player through three steps, of which Show displays one at a time: name, helmet,
 * privacy. OnOpening fills in what the account already has, and _step and _selectedHelmetID hold
 * the state between the taps. The name goes to the server at the end of its step, but the helmet
 * is only remembered there and sent when the privacy terms are confirmed. A refusal by the server
 * leaves the player on the same step. After the last confirmation a stamp is shown and the window
 * closes itself.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A new player chooses a name and a helmet and accepts the privacy terms. Guides open it.</summary>
public sealed class UICreateRoleWindow : UIGenericWindow
{
    /// <summary>First text of the steps: each has a title, followed by its description.</summary>
    private const int Titles = 810710023;

    private const float StampSeconds = 0.8f;

    /// <summary>Name, helmet, privacy.</summary>
    [FromTemplate] private readonly SceneObject[] _steps = null!;
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _line = null!;
    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate] private readonly UIImage _imagePlayerHead = null!;
    [FromTemplate] private readonly SceneObject _stamp = null!;
    [FromTemplate] private readonly SceneObject _back = null!;
    [FromTemplate] private readonly UITextInput _textInputPlayerName = null!;
    [FromTemplate] private readonly UIButton _btnNamingConfirm = null!;
    [FromTemplate] private readonly UIButton _btnPrivacyConfirm = null!;
    [FromTemplate] private readonly UIHelmet[] _uihelmets = null!;

    private long _selectedHelmetID;
    private int _step;

    /// <summary>Goes back one step. The window can't be closed before the last one.</summary>
    [BoundInTemplate]
    public override Task GoBack()
    {
        // Once the stamp is seen the helmet has been settled and the window is about to close, so
        // there is no way back any more.
        if (_step > 0 && !_stamp.ActiveSelf)
            Show(_step - 1);
        return Task.CompletedTask;
    }

    [BoundInTemplate]
    public void InitNamingPage() => ButtonRandomNameOnClick();

    [BoundInTemplate]
    public void ButtonRandomNameOnClick()
    {
        const int First = ZDefine.TABLE_PLAYER_RANDOM_NAME_START_INDEX, Last = ZDefine.TABLE_PLAYER_RANDOM_NAME_END_INDEX;
        // Both ends of the range count, hence the + 1. The name in the field is left out, so that
        // a tap brings a different one.
        string[] others = [.. Enumerable.Range(First, Last - First + 1)
            .Select(id => LocalizationManager.Get(id)).Where(name => name != _textInputPlayerName.Text)];
        _textInputPlayerName.Text = others[Random.Shared.Next(others.Length)];
    }

    [BoundInTemplate]
    public void ButtonHelmetConfirmOnClick() => Show(2);

    [BoundInTemplate]
    public void ButtonAlreadyHaveAccountOnClick()
    {
        if (!MoveByFolder.TellFolder())
            ZUtility.Open<UIOptionAccountDataInheritWindow>();
    }

    protected override void OnWindowAwake()
    {
        _textInputPlayerName.Changed.Add(name =>
        {
            _textPlayerName.Text = name;
            _btnNamingConfirm.Interactable = name.Length > 0;
        });
        _btnNamingConfirm.Click.AddOnce(ServerChangeName);
        _btnPrivacyConfirm.Click.AddOnce(ServerHelmetWear);
        foreach (UIHelmet helmet in _uihelmets)
            helmet.Btn.Click.Add(() => Select(helmet.ID));
    }

    protected override void OnOpening()
    {
        _stamp.SetActive(false);
        Show(0);
        if (ZClient.Account is not { } account)
            return;
        _textInputPlayerName.Text = account.PlayerName; // the window's title shows this name, too
        long[] owned = [.. account.GetParsedHelmet()
            .Select(id => long.Parse(id!.ToString(), CultureInfo.InvariantCulture)).Where(id => id != 0)];
        // Where there are more places than owned helmets, ElementAtOrDefault gives 0 to the places
        // left over.
        for (int i = 0; i < _uihelmets.Length; i++)
            _uihelmets[i].Assign(owned.ElementAtOrDefault(i));
        // The worn helmet is chosen if it is among the owned ones, otherwise the first owned.
        // Without any it is 0, which Select takes as no choice.
        Select(owned.Contains(account.ImageIndex) ? account.ImageIndex : owned.FirstOrDefault());
    }

    private void Show(int step)
    {
        _step = step;
        for (int i = 0; i < _steps.Length; i++)
            _steps[i].SetActive(i == step);
        _back.SetActive(step > 0);
        // Two texts belong to each step: step 1 takes 810710025 as its title and 810710026 as its
        // description.
        _title.Text = LocalizationManager.Get(Titles + (2 * step));
        // The training flight was flown under the name that the server has given.
        _line.Text = LocalizationManager.Format(Titles + (2 * step) + 1, ZClient.Account?.PlayerName);
    }

    private void Select(long helmet)
    {
        _selectedHelmetID = helmet;
        // The test for 0 keeps a place with the ID 0 from being marked when nothing is chosen.
        foreach (UIHelmet choice in _uihelmets)
            choice.Selected = helmet != 0 && choice.ID == helmet;
        if (helmet != 0)
            ZUtility.SetCachedSprite(_imagePlayerHead, ZContentManager.Assets.GetHelmet(helmet).HeadImageAddr, false).Forget();
    }

    private async Task ServerChangeName()
    {
        // When the name is refused, ChangeName has left it in the field or put a suggestion there,
        // and the player can try again.
        if (!await UIPlayerRenameWindow.ChangeName(_textInputPlayerName))
            return;
        // Taken from the account, not from the field, so that the name shown is the one now on
        // record.
        _textPlayerName.Text = ZClient.Account!.PlayerName;
        Show(1);
    }

    private async Task ServerHelmetWear()
    {
        // Without a chosen helmet there is nothing to send, and the step counts as done.
        if (_selectedHelmetID != 0 && !(await ZClient.Instance!.HelmetWear(_selectedHelmetID)).Succeed())
            return;
        // Comes before the wait, because GoBack looks at the stamp to know that the steps are
        // over.
        _stamp.SetActive(true);
        AudioManager.PlaySound("stamp");
        _back.SetActive(false);
        await Wait.Seconds(StampSeconds, Disabled);
        await Close();
    }
}
