using System.Numerics;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Activities;

public sealed class FlyerTests
{
    [Fact]
    public void An_event_that_is_open_today_and_always_is_listed_once()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        long[] Open() => [.. game.Run(() => ZUtility.GetActivities(Design.StageSubType.Activity)).Select(activity => activity.DesignID)];
        long today = Open()[0];
        ZentorDocument.Instance!.GameConfigs.ResidentActivity.Add(today);
        try
        {
            Assert.Single(Open(), id => id == today);
        }
        finally
        {
            ZentorDocument.Instance.GameConfigs.ResidentActivity.Remove(today);
        }
    }

    [Fact]
    public void Flyers_come_by_themselves_once_an_evening_and_only_of_what_is_open_and_new()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        int Come(bool unasked)
        {
            if (game.Run(() => UIActivityADWindow.TryShow(unasked)) is not { } window)
                return 0;
            int count = game.Find("Flyers").Children.Count(flyer => flyer.ActiveSelf);
            game.Run(() => window.Close());
            return count;
        }

        int open = Come(unasked: true);
        game.Servers.Patron.Practise(ZClient.Account!.ID.ID);
        game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        BeginAnew(hours: 7);
        int opened = Come(unasked: true);
        Assert.NotEqual(0, opened); // the endless run is on each day, and was locked
        BeginAnew(hours: 7);
        Assert.Equal(0, Come(unasked: true));
        int all = Come(unasked: false);
        Assert.Equal(open + opened, all);

        game.Do(() => ZUtility.UpdateItemRecord("PosterNew", [])); // all are new again
        BeginAnew(hours: 5);
        Assert.Equal(0, Come(unasked: true));
        BeginAnew(hours: 2);
        Assert.Equal(all, Come(unasked: true));

        static void BeginAnew(int hours)
        {
            GameData.RemoveData(ZDefine.KEY_ACTIVITY_AD_SHOWED);
            SaveManager.SetInt64("Activity.AD.Last", SaveManager.GetInt64("Activity.AD.Last") - hours * 3_600);
        }
    }

    [Theory]
    [InlineData(39000003)]
    [InlineData(39000004)] // the endless run
    public void A_flyer_leads_to_its_event(long activity)
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Practise(ZClient.Account!.ID.ID);
        game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        game.EnterLobby();
        UIActivityADWindow window = game.Run(() => UIActivityADWindow.TryShow(checkCondition: false))!;
        UIActivityADItem flyer = window.Object.AllBelow<UIActivityADItem>().Single(IsOfIt);
        flyer.ComesForward = null;
        game.Do(() => flyer.Object.GetBelow<UIButton>()!.Click.Raise());
        game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIActivityDetailWindow));
        Assert.True(IsOfIt(game.Windows.TopWindow!));

        bool IsOfIt(Component part) =>
            part.Object.AllBelow<UIText>().Exists(text => text.Text == ZContentManager.Assets.GetActivity(activity).Name);
    }

    [Fact]
    public void Flyers_that_stay_open_are_those_of_the_new_day()
    {
        using var game = new HeadlessGame();
        MovedClock clock = MovedClock.On(DayOfWeek.Saturday);
        game.SignIn(clock);
        game.Run(() => UIActivityADWindow.TryShow(checkCondition: false));
        (string saturday, string sunday) =
            (ZContentManager.Assets.GetActivity(39000001).Name, ZContentManager.Assets.GetActivity(39000002).Name);
        Assert.True(game.Shows(saturday) && !game.Shows(sunday));
        clock.Pass(TimeSpan.FromDays(1));
        game.Run(() => ZClient.Instance!.GetPlayerUpdate()); // brings the servers' time
        game.BeginDay();
        game.Run(() => Wait.Until(() => game.Shows(sunday) && !game.Shows(saturday)));
    }

    [Fact]
    public void Flyers_that_were_switched_off_yesterday_come_again_and_stay_on()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        DateTime yesterday = DateTime.UtcNow.AddDays(-1);
        SaveManager.SetBool(ZDefine.KEY_ACTIVITY_AD_DO_NOT_SHOW_TODAY, true);
        SaveManager.SetInt(ZDefine.KEY_ACTIVITY_AD_TODAT_MONTH, yesterday.Month);
        SaveManager.SetInt(ZDefine.KEY_ACTIVITY_AD_TODAT_DAY, yesterday.Day);
        for (int evening = 0; evening < 2; evening++)
        {
            GameData.RemoveData(ZDefine.KEY_ACTIVITY_AD_SHOWED);
            SaveManager.SetInt64("Activity.AD.Last", 0);
            game.Do(() => ZUtility.UpdateItemRecord("PosterNew", [])); // all are new again
            UIActivityADWindow? window = game.Run(() => UIActivityADWindow.TryShow(checkCondition: true));
            Assert.NotNull(window);
            game.Run(() => window.Close());
        }
    }

    [Fact]
    public void Address_of_the_pictures_that_cant_be_read_is_told_of()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ServerConfiguration configuration = Configuration.ResolveConfiguration<ServerConfiguration>()!;
        configuration.Hosts.ActivityAdUrl = "https://localhost/{id}.png";
        try
        {
            Assert.NotNull(game.Run(() => UIActivityADWindow.TryShow(checkCondition: false)));
            Assert.Contains(game.Errors, error => error.Contains("ActivityAdUrl", StringComparison.Ordinal));
        }
        finally
        {
            configuration.Hosts.ActivityAdUrl = "";
        }
    }

    [Fact]
    public void Of_a_thousand_flyers_that_a_server_sends_a_few_are_shown()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIActivityADWindow window = game.Run(() => UIActivityADWindow.TryShow(checkCondition: false))!;
        ADInfo[] flyers = [.. Enumerable.Repeat(new ADInfo(1, 60, "", 0, ""), 1_000)];
        game.Run(() => window.Assign(new NetOpenADsAck(default, [], flyers, default)));
        Assert.InRange(game.Find("Flyers").Children.Count(flyer => flyer.ActiveSelf), 3, 20);
    }

    [Fact]
    public void Visited_server_has_no_picture_asked_for_on_the_players_own_machine()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIActivityADWindow window = game.Run(() => UIActivityADWindow.TryShow(checkCondition: false))!;
        ServerHostsConfiguration hosts = Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;
        hosts.Visited = "tcp://host:1";
        try
        {
            game.Run(() => window.Assign(new NetOpenADsAck(default, [], [new ADInfo(1, 60, "http://127.0.0.1:1/", 0, "")], default)));
        }
        finally
        {
            hosts.Visited = "";
        }

        Assert.DoesNotContain(game.Find("Flyers").Children, flyer => flyer.ActiveSelf);
    }

    [Fact]
    public void A_tap_on_a_flyer_at_the_side_only_brings_it_forward()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIActivityADWindow window = game.Run(() => UIActivityADWindow.TryShow(checkCondition: false))!;
        game.Wait(1);
        SceneObject next = game.Find("Flyers").Children[1];
        TapCorner();
        Assert.True(window.Object.ActiveSelf);
        game.Wait(1); // it has glided to the middle
        TapCorner();
        Assert.False(window.Object.ActiveSelf);

        void TapCorner()
        {
            Vector3 corner = next.Rect.ToWorld(new Vector3(next.Rect.Area.Min + new Vector2(40), 0));
            var at = new Vector2(corner.X, corner.Y);
            Input.Post(new InputEvent(InputKind.PointerDown, 0, at));
            game.Step(2);
            Input.Post(new InputEvent(InputKind.PointerUp, 0, at));
            game.Wait(0.5);
        }
    }
}
