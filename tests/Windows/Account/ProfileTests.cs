/*
 * Opens the profiles of the player and of rivals and checks medals, name, contest place and
 * letters as they appear on screen. Tests that depend on dates pass a MovedClock to SignIn and
 * move it forward while the profile stays open, so the change has to show without reopening. The
 * tests of letters tap MailTab and wait a second before they read the list.
 */
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class ProfileTests
{
    [Fact]
    public void Medals_of_another_player_begin_with_the_first_and_are_as_many_as_the_profile_says()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        const long reputation = 46000001;
        SLeaderboardInfo[] rivals =
            game.Run(() => ZClient.Instance!.GetLeaderBoard(ELeaderboardType.Leaderboard_Personal_Local, reputation)).current;
        // Two rivals are visited one after the other, because the second visit shows whether
        // anything of the first is left over in the list.
        foreach (SLeaderboardInfo rival in rivals[..2])
        {
            UIPlayerInfoWithTitleBar profile = game.Open<UIPlayerInfoWithTitleBar>(window => window.Assign(rival.accID, false));
            game.Wait(0.5);
            game.Tap("MedalsTab");
            game.Wait(0.5);
            UIMedalTesselGridAdapter list = profile.Object.GetBelow<UIMedalTesselGridAdapter>()!;
            List<ZMedalGridItemData> medals = list.Data;
            Assert.Equal((true, 0), (medals[0].IsSelected, list.Offset));
            PlayerView shown = CoreObjectManager.Instance.getCoreObject<PlayerView>(PlayerView.Category, rival.accID)!;
            // The figures of the profile add up from the top: a medal counts for its own grade and
            // for those below. Medals of grades 0, 1 and 2 would give 3 copper, 2 silver and 1
            // gold, and a grade below 0 counts nowhere.
            Assert.Equal([shown.MedalCopper, shown.MedalSilver, shown.MedalGold],
                new[] { 0, 1, 2 }.Select(grade => medals.Count(medal => medal.Grade >= grade)));
            // Selects the last medal and scrolls far down before closing, so that the next rival's
            // list begins with the first medal at offset 0 only if both are reset.
            game.Do(() => medals[^1].OnClick!(medals[^1]));
            game.Do(() => list.Offset = 500);
            game.Close(profile);
        }
    }

    [Fact]
    public void A_name_that_is_changed_above_the_leaders_training_stands_there_at_once()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Open<UILeaderTraining>();
        // The training window is already open and is not opened again, so it has to take up the
        // new name by itself.
        game.Run(() => ZClient.Instance!.PlayerChangeName("Moss Green"));
        Assert.True(game.Shows("Moss Green"));
    }

    [Fact]
    public void A_place_goes_from_the_profile_when_the_contest_ends()
    {
        const string NoPlace = "No place yet";
        using var game = new HeadlessGame();
        MovedClock clock = MovedClock.On(DayOfWeek.Wednesday);
        game.SignIn(clock);
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Wait(1);
        // The place must be there at first, or the text found at the end would prove nothing.
        Assert.False(game.Shows(NoPlace));
        // Seven days from a Wednesday lead past the end of the week's contest. The clock moves
        // first and BeginDay follows, so that what the game does on the new day already sees the
        // later date.
        clock.Pass(TimeSpan.FromDays(7));
        game.BeginDay();
        game.Run(() => Wait.Until(() => game.Shows(NoPlace)));
    }

    [Fact]
    public void Letters_begin_at_their_top_at_each_visit()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // VerticalPosition is 1 at the top and 0 at the bottom. The first visit ends at the
        // bottom, so the second fails if the position outlives the closing of the window.
        for (int visit = 0; visit < 2; visit++)
        {
            UIPlayerInfoWithoutTitleBar profile = game.Open<UIPlayerInfoWithoutTitleBar>();
            game.Tap("MailTab");
            game.Wait(1);
            UIScrollView letters = profile.Object.GetBelow<UIPlayerInfoMailPage>()!.Object.GetBelow<UIScrollView>()!;
            Assert.Equal(1, letters.VerticalPosition);
            game.Do(() => letters.VerticalPosition = 0);
            Assert.Equal(0, letters.VerticalPosition);
            game.Close(profile);
        }
    }

    [Fact]
    public void A_letter_that_is_opened_takes_its_mark_along()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // There are no marks before the end of the tutorial.
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        game.Run(ZUtility.InitHighlightInfo);
        UIPlayerInfoWithoutTitleBar profile = game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Tap("MailTab");
        game.Wait(1);
        // The number of marks is taken before the letter is opened, so the test asks only for one
        // fewer and does not depend on how many letters a new account has.
        int letters = Marked();
        game.Tap(profile.Object.AllBelow<UIEmailItem>().First().Object.AllBelow<UIButton>().Last());
        game.Wait(1);
        game.Tap("btnConfirm");
        game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIRewardWindow));
        Assert.Equal(letters - 1, Marked());

        int Marked() => game.Run(() => Game.Highlights.Highlight.Manager.Instance!.Check("PlayerInfo.Mail.Reward"));
    }

    [Fact]
    public void A_letter_promises_the_duskstone_that_comes_in_place_of_a_second_helmet()
    {
        const long Owned = 50500001;
        using var game = new HeadlessGame();
        game.SignIn();
        // The letter is sent before the profile opens and is never claimed: the test looks only at
        // the amount that is promised in the list, which stands for the duskstone and not for the
        // single helmet.
        game.Servers.Mails.Send(ZClient.Account!.ID.ID, "", "", (Owned, 1));
        game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Tap("MailTab");
        game.Wait(1);
        Assert.True(game.Shows("50"));
    }

    [Fact]
    public void A_letter_that_expired_while_the_computer_slept_delivers_nothing()
    {
        using var game = new HeadlessGame();
        MovedClock clock = MovedClock.On(DayOfWeek.Monday);
        game.SignIn(clock);
        game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Tap("MailTab");
        game.Wait(1);
        clock.Pass(TimeSpan.FromHours(25)); // the soup lasts a day
        // Only the clock has moved, with no BeginDay and no long Step, so the page may still list
        // the expired letter when everything is claimed at once.
        game.Tap("receiveAllButton");
        game.Wait(1);
        game.Tap("btnConfirm");
        game.Wait(2);
        // The ticket comes from a letter that is still valid after 25 hours. The canister must be
        // missing, as its letter ran out an hour before the tap.
        Assert.Equal((true, false), (Shows(ZDefine.ITEM_GOLD_GACHA_TICKET), Shows(ZDefine.ITEM_ENERGY_CANISTER)));

        bool Shows(int item) => game.Shows(ZContentManager.Assets.GetItem(item).Name);
    }

    [Fact]
    public void The_last_letter_that_expires_leaves_word_that_there_are_none()
    {
        using var game = new HeadlessGame();
        MovedClock clock = MovedClock.On(DayOfWeek.Monday);
        game.SignIn(clock);
        game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Tap("MailTab");
        game.Wait(1);
        // Checked while there are letters, so that the same text at the end can only come from
        // their expiry.
        Assert.False(game.Shows(LocalizationManager.Get(810009001)));
        TimeSpan month = TimeSpan.FromDays(31);
        clock.Pass(month);
        // The date and the game's own running time are separate, so both are moved by the same 31
        // days, which is 2,678,400 seconds in one step.
        game.Step(month.TotalSeconds);
        game.Wait(2);
        Assert.True(game.Shows(LocalizationManager.Get(810009001)));
    }
}
