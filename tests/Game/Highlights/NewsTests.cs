using System.Globalization;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Highlights;

/// <summary>What lights the marks of a signed-in player, and what puts them out.</summary>
public sealed class NewsTests : IDisposable
{
    private const long Corvid = 210100, Lamp = 51001011, Rivet = 840000011;

    private readonly HeadlessGame _game = new();

    public NewsTests()
    {
        ZUtility.ResetCache(); // as a restart does
        _game.SignIn();
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Do(AccountChangedMonitor.Instance!.Setup);
        _game.Run(ZUtility.InitHighlightInfo);
    }

    private static long Player => ZClient.Account!.ID.ID;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_new_player_finds_nothing_new_and_no_error()
    {
        Assert.Equal((0, 0, 0, 0), (Count("Hangar"), Count("Hangar.Customize"), Count("Hangar.Warehouse"), Count("Shop")));
        Assert.Equal((0, 0), (Count("Carrier"), Count("PlayerInfo.OverView")));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void An_aircraft_is_marked_until_its_hangar_was_entered_and_left()
    {
        Give(Corvid);
        string card = string.Format(CultureInfo.InvariantCulture, ZHighlight_Hangar_Aircraft_New.NODE_KEY_HANGAR_AIRCRAFT_NEW_ID, ZClient.Account!.AirplaneBackpack![^1].ID);
        Assert.Equal((1, 1, 0), (Count("Hangar.Aircraft.New"), Count(card), Count("Hangar.Customize")));
        Opened("UIHangarMainMenuWindow");
        Assert.Equal((0, 1), (Count("Hangar"), Count(card)));
        Closed("UIHangarMainMenuWindow");
        Assert.Equal(0, Count(card));
    }

    [Fact]
    public void A_thing_is_marked_at_the_door_on_its_shelf_and_on_itself()
    {
        string thing = $"Hangar.Warehouse.New.Item.{Lamp}", series = ZentorDocument.Instance!.Items[Lamp].Series;
        Give(Lamp);
        Assert.Equal((1, 1, 1), (Count("Hangar.Warehouse"), Count("Hangar.Warehouse.New.Part.Page"), Count(thing)));
        Opened("UIWarehouseWindow");
        Assert.Equal((0, 1, 1), (Count("Hangar.Warehouse"), Count("Hangar.Warehouse.New.Part.Page"), Count(thing)));
        _game.Do(() => new ZentorEventItemViewedArgs([Lamp], ZentorEventItemViewedArgs.UIType.Part, true, series).SendEvent());
        Assert.Equal((0, 1), (Count("Hangar.Warehouse.New.Part.Page"), Count(thing)));
        _game.Do(() => new ZentorEventItemViewedArgs([Lamp], ZentorEventItemViewedArgs.UIType.Part, false, "").SendEvent());
        Assert.Equal(0, Count(thing));
    }

    [Fact]
    public void Each_letter_is_news_also_the_first_after_the_box_was_empty()
    {
        Assert.Equal((2, 0), (Count("PlayerInfo.Mail.Reward"), Count("PlayerInfo.Mail"))); // the welcome
        SendLetter();
        Assert.Equal((3, 1), (Count("PlayerInfo.Mail.Reward"), Count("PlayerInfo.Mail")));
        Opened("UIPlayerInfoWithoutTitleBar");
        long[] letters = [.. _game.Run(() => ZClient.Instance!.MailList(0, 10, false)).Mails.Select(mail => mail.MailID)];
        Assert.Equal((0, 1), (Count("PlayerInfo.Mail"), letters.Sum(id => Count($"PlayerInfo.Mail.{id}.New"))));
        Closed("UIPlayerInfoWithoutTitleBar");
        Assert.Equal(0, letters.Sum(id => Count($"PlayerInfo.Mail.{id}.New")));

        _game.Run(() => ZClient.Instance!.ReceiveMail(letters));
        _game.Do(() => new ZentorEventPlayerInfoReceiveMailArgs().SendEvent());
        Assert.Equal(0, Count("PlayerInfo.Mail.Reward"));
        SendLetter();
        Assert.Equal((1, 1), (Count("PlayerInfo.Mail.Reward"), Count("PlayerInfo.Mail")));
    }

    [Fact]
    public void After_a_restart_the_same_is_marked_and_a_lost_record_marks_nothing()
    {
        Give(Corvid);
        Give(Lamp);
        SendLetter();
        string[] keys = ["Hangar", "Hangar.Warehouse", "PlayerInfo", "Shop", "Shop.Free", "Base", "Mission"];
        int[] before = [.. keys.Select(Count)];
        Assert.Equal(1, before[0]);
        Restart();
        Assert.Equal(before, keys.Select(Count));

        foreach (string record in Directory.EnumerateFiles(Path.Combine(Device.DataFolder, "Cached"), "*", SearchOption.AllDirectories))
            File.WriteAllText(record, "{\"half a rec");
        Restart();
        Assert.Equal((0, 0, 0), (Count("Hangar"), Count("Hangar.Warehouse"), Count("PlayerInfo.Mail")));
        Give(Corvid);
        Assert.Equal(1, Count("Hangar"));
    }

    private void Restart()
    {
        _game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        _game.Do(ZUtility.ResetCache);
        Assert.Equal(0, Count("Hangar"));
        _game.Run(ZUtility.InitHighlightInfo);
    }

    private int Count(string key)
    {
        _game.Step(3); // what is told now begins now
        return _game.Run(() => Highlight.Manager.Instance!.Check(key));
    }

    private void Opened(string window) => _game.Do(() => new ZentorEventWindowOpenedArgs(window).SendEvent());

    private void Closed(string window)
    {
        _game.Do(() => new ZentorEventWindowClosedArgs(window, false).SendEvent());
        _game.Step(20);
    }

    private void Give(long id)
    {
        Assert.True(_game.Servers.Patron.Give(Player, id, 1));
        Hear();
        _game.Do(() => new ZentorEventItemEntityChangedArgs().SendEvent());
    }

    private void SendLetter()
    {
        _game.Servers.Mails.Send(Player, $"{Rivet}", $"{Rivet + 1}", []);
        Hear();
    }

    private void Hear() => _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
}
