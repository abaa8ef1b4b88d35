using System.Numerics;
using Zentor.Game.App;

namespace Zentor.Windows.Tests;

public sealed class GameSettingTests
{
    [Fact]
    public void A_volume_is_heard_at_once_and_written_when_the_finger_lifts()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        var window = game.Open<UIOptionGameSettingWindow>();
        string file = Path.Combine(Device.DataFolder, "preferences");
        SaveManager.Store = new Preferences(file);
        RectTransform slider = window.Object.AllBelow<UISlider>().First().Rect;
        Vector3 middle = slider.ToWorld(new Vector3(slider.Area.Centre, 0));
        void Finger(InputKind kind, int way)
        {
            Input.Post(new InputEvent(kind, 0, new Vector2(middle.X + way, middle.Y)));
            game.Step();
            Thread.Sleep(5); // time for a background save, which must not start during the drag
        }

        Finger(InputKind.PointerDown, 0);
        for (int way = 0; way < 40; way++)
            Finger(InputKind.PointerMove, 3 * way);
        Assert.InRange(AudioManager.BGMVolume, 0.55f, 0.99f);
        Assert.False(File.Exists(file));
        Finger(InputKind.PointerUp, 120);
        game.Run(() => Wait.Until(() => File.Exists(file)));
    }

    [Fact]
    public void Whatever_is_chosen_is_still_chosen_at_the_next_visit()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        int[] before = [.. Open().Index().Where(choice => choice.Item.IsOn).Select(choice => choice.Index)];
        foreach (int i in Enumerable.Range(0, Open().Count).Concat(before)) // and as it was
        {
            game.Tap(Open()[i]);
            game.Close(game.Windows.TopWindow!);
            Assert.True(Open()[i].IsOn, $"choice {i}");
        }

        List<UIToggle> Open() => (game.Windows.TopWindow ?? game.Open<UIOptionGameSettingWindow>()).Object.AllBelow<UIToggle>();
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("https://zentor.test/report", true)]
    public void Problems_are_reported_where_there_is_a_page_for_them(string page, bool isOffered)
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ServerConfiguration settings = Configuration.ResolveConfiguration<ServerConfiguration>()!;
        settings.ProblemReturnUrl = page;
        game.Open<UIOptionWindow>();
        Assert.Equal(isOffered, game.Shows("Report a Problem"));
        settings.ProblemReturnUrl = "";
    }

    [Fact]
    public void A_panel_closes_before_its_window_and_none_waits_there_at_the_next_visit()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        var window = game.Open<UIOptionWindow>();
        game.TapText("Privacy");
        game.Wait(0.5);
        game.Run(window.GoBack);
        game.Wait(0.5);
        Assert.Equal((false, true), (game.Shows("Nobody reads your mail"), game.Shows("Privacy")));

        game.Do(window.ButtonRedeemCodeOnClick);
        game.Wait(0.5);
        game.Tap("RedeemCode");
        game.Wait(0.5);
        Assert.Equal((true, false), (game.Shows("Coming soon!"), game.Shows("Redeem")));

        game.TapText("Privacy");
        game.Wait(0.1); // still growing
        game.Close(window);
        game.Open<UIOptionWindow>();
        game.Wait(0.5);
        Assert.False(game.Shows("Nobody reads your mail"));
    }
}
