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
        game.Run(() => Wait.Until(() => ZClient.Account == null));
        UIGenericWindow tag = game.Windows.FindWindow(nameof(UIOptionAccountDataTransmissionDisplayWindow))!;
        game.Wait(0.5);
        game.Run(tag.GoBack);
        Assert.True(game.Windows.IsWindowOpened(tag.WindowName));
        Clipboard.Writer = null;
        Assert.Matches("^[A-Z0-9]{6,}$", copied);
        Assert.Equal(copied, tag.Object.AllBelow<UIText>().Single(text => text.Object.Name.Contains("GenerateCode")).Text);
    }
}
