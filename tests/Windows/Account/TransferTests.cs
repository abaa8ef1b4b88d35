/*
 * Checks the windows that move an account to another device and the copying of the player's
 * number. Clipboard.Writer is replaced to catch what would be copied, and set back to null
 * afterwards because it is static.
 */
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Windows.Tests;

public sealed class TransferTests
{
    [Fact]
    public void Who_has_a_code_is_signed_out_and_stays_with_it()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        string copied = "";
        Clipboard.Writer = text => copied = text;
        game.Open<UIOptionAccountDataTransmissionGenerateWindow>();
        game.Tap("Row/Confirm");
        // Account becomes null when the player is signed out. The window with the code must
        // outlast that and also GoBack, since the code is the way back to the account.
        game.Run(() => Wait.Until(() => ZClient.Account == null));
        UIGenericWindow tag = game.Windows.FindWindow(nameof(UIOptionAccountDataTransmissionDisplayWindow))!;
        game.Wait(0.5);
        game.Run(tag.GoBack);
        Assert.True(game.Windows.IsWindowOpened(tag.WindowName));
        Clipboard.Writer = null;
        Assert.Matches("^[A-Z0-9]{6,}$", copied);
        // The copied text and the one on screen have to agree, as the player may write it down
        // instead of pasting it.
        Assert.Equal(copied, tag.Object.AllBelow<UIText>().Single(text => text.Object.Name.Contains("GenerateCode")).Text);
    }

    [Fact]
    public void Number_that_a_server_gave_is_no_command_where_the_player_pastes_it()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // The line breaks are dropped and a # is put in front, which makes "#1command". Pasted
        // into a console, a line break would act like Enter.
        ZClient.Account!.ShowID = "1\ncommand\n";
        string copied = "";
        Clipboard.Writer = text => copied = text;
        game.Open<UIOptionAccountWindow>();
        game.Tap("Copy");
        Clipboard.Writer = null;
        Assert.Equal("#1command", copied);
    }

    [Fact]
    public void Servers_within_the_program_give_no_code_that_would_lead_nowhere()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ServerHostsConfiguration hosts = Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;
        // The configuration is shared with other tests, so the finally block turns this off again
        // even when an assertion fails.
        hosts.RunHere = true;
        try
        {
            game.Open<UIOptionAccountWindow>();
            game.Tap("Take");
            game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMessageWindow))));
            // Instead of a code the message names the folder where the data lies, and the player
            // stays signed in, unlike in the first test.
            Assert.Contains(game.Windows.FindWindow(nameof(UIMessageWindow))!.Object.AllBelow<UIText>(),
                text => text.Text.Contains(Device.DataFolder, StringComparison.Ordinal));
            Assert.NotNull(ZClient.Account);
        }
        finally
        {
            hosts.RunHere = false;
        }
    }
}
