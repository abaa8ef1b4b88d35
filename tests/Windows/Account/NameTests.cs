/*
 * Enters names in the rename and role creation windows through posted input events, then checks
 * the text field, the message window or the account. Each test starts its own game and signs in.
 * Input is posted inside game.Do, and a Step, a Wait or a tap follows before the result is read,
 * since the field and the server take it up later.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests;

public sealed class NameTests
{
    [Theory]
    [InlineData(nameof(UIPlayerRenameWindow), "Row/Confirm", "wing commander", "wing commander2", "Somebody flies under this name")]
    [InlineData(nameof(UICreateRoleWindow), "SignOn", " Sixteen letters", "Sixteen letters", "no space before or after")]
    public void A_refused_name_is_explained_once_and_gives_way_to_one_that_is_free(
        string window, string button, string typed, string suggested, string reason)
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // The first case needs a name that somebody else holds. This player takes "Wing
        // Commander", and the fresh store, the restart and the reconnect then bring in a different
        // player, for whom it is occupied.
        game.Run(() => ZClient.Instance!.PlayerChangeName("Wing Commander"));
        SaveManager.Store = new Preferences(); // another device
        game.Do(ZClient.Instance!.Restart);
        game.Run(ZClient.Instance.Reconnect);
        game.Run(ZClient.Instance.GetPlayerInfo);

        UITextInput name = game.Open<UIGenericWindow>(window).Object.AllBelow<UITextInput>().Single();
        game.Do(() => name.Text = typed);
        // The field is focused before Enter is posted, so that the key reaches the name that was
        // just set.
        game.Do(() =>
        {
            name.Focus();
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Enter));
        });
        game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIMessageWindow { Performing: false }));
        Assert.True(game.Shows(reason));
        // The reason has to stand in UIMessageWindow alone; an active MessageBox would tell it a
        // second time.
        Assert.False(MessageBox.Instance!.Object.ActiveSelf);
        // "wing commander" differs from the taken name only in its capitals, is refused all the
        // same and gets a 2 at its end. " Sixteen letters" only loses its leading space, which
        // leaves 15 characters.
        Assert.Equal(suggested, name.Text);
        game.Tap("Row/btnConfirm");
        game.Run(() => Wait.Until(() => !game.Windows.IsWindowOpened(nameof(UIMessageWindow))));
        game.Wait(0.5);
        // Nothing is typed in between, so the suggestion has to be accepted just as it stands in
        // the field.
        game.Tap(button);
        game.Run(() => Wait.Until(() => ZClient.Account!.PlayerName == suggested));
    }

    [Fact]
    public void A_new_name_can_be_typed_at_once_and_Enter_keeps_it()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Open<UIPlayerRenameWindow>();
        // The field is neither tapped nor focused here, so the window itself must have given it
        // the focus on opening.
        game.Do(() => Input.Post(new InputEvent(InputKind.Text, Text: "Wren")));
        game.Do(() => Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Enter)));
        game.Run(() =>
            Wait.Until(() => ZClient.Account!.PlayerName == "Wren" && !game.Windows.IsWindowOpened(nameof(UIPlayerRenameWindow))));
    }

    [Fact]
    public void An_unfinished_word_of_a_name_stays_when_the_player_looks_elsewhere_or_confirms()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Open<UIPlayerRenameWindow>();
        // A draft is text still being composed. The first one has to survive the loss of focus and
        // the second the tap on the button, and they must join in order to "ThịHoà".
        game.Do(() => Input.Post(new InputEvent(InputKind.Draft, Text: "Thị")));
        game.Do(() => Device.TellFocus(false));
        game.Step();
        game.Do(() => Device.TellFocus(true));
        game.Do(() => Input.Post(new InputEvent(InputKind.Draft, Text: "Hoà")));
        game.Step();
        game.Tap("Row/Confirm");
        game.Run(() => Wait.Until(() => ZClient.Account!.PlayerName == "ThịHoà"));
    }

    [Fact]
    public void A_message_that_disappears_leaves_what_is_being_typed()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // The message is up before the rename window opens and goes away between "Wr" and "en". If
        // its closing took the focus or reset the field, the second half would be lost or stand
        // alone.
        game.Do(() => ZUtility.ShowFloatingWindow("Not yet", showIcon: false));
        UITextInput name = game.Open<UIPlayerRenameWindow>().Object.AllBelow<UITextInput>().Single();
        game.Do(() => Input.Post(new InputEvent(InputKind.Text, Text: "Wr")));
        game.Run(() => Wait.While(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_FLOATING)));
        game.Wait(1);
        game.Do(() => Input.Post(new InputEvent(InputKind.Text, Text: "en")));
        game.Step(2);
        Assert.Equal("Wren", name.Text);
    }
}
