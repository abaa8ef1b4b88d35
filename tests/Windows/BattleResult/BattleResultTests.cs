/*
 * Plays the end of a flight on a headless game and checks what the battle result window and the
 * two windows of the film offer show at given moments. The constructor signs in and leaves a
 * stage, an empty score and a prepared result in GameData. A test then overwrites the keys it
 * cares about, and only afterwards opens the window, lets game time pass and taps. The small
 * builders at the end and the table of named answers stand in for what the server sends. xUnit
 * makes a new instance for each case, so each one gets its own game, which Dispose ends.
 */
using Zentor.Battle;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.BattleResult;

public sealed class BattleResultTests : IDisposable
{
    private const long Coin = ZDefine.ITEM_COIN, Stone = ZDefine.ITEM_STONE, Manual = 50920001;

    /// <summary>
    /// An InlineData attribute can only carry constants, so the theory below passes a key and looks
    /// the answer up here. A key without an entry throws before the window opens.
    /// </summary>
    private static readonly Dictionary<string, IZentorNetworkResult?> _answers = new()
    {
        ["coins found lie with those that the stage pays"] = Flight([Reward(Coin, 100), Reward(Manual, 2)], 30),
        ["or come behind the rest"] = Flight([Reward(Manual, 2)], 30),
        ["more than a number can hold"] = Flight([Reward(Manual, int.MaxValue), Reward(Manual, 1)], 0),
        ["all passes of a sweep in one"] =
            new NetStageExpressAck { StageReward = [Pass(), Pass(), Pass()], BonusReward = [Reward(Stone, 1)] },
        ["nothing at all"] = null,
    };

    private readonly HeadlessGame _game = new();

    public BattleResultTests()
    {
        _game.SignIn();
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20000101L);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE, new ZCalcuateScore());
        // Comes before any test touches the account: the level tests raise Level after this call
        // and expect the window to celebrate the difference.
        _game.Do(() => UIBattleResult_Utility.SetupPreResultData(isPVP: false));
    }

    public void Dispose() => _game.Dispose();

    private static RewardItem Reward(long id, int count) => new(new CoreID("Item", id), count);

    [Fact]
    public void Each_new_level_is_congratulated_before_the_bar_goes_on()
    {
        int levels = 0;
        GameEventManager.RegisterEvent(EGameEvent.PLAYER_LEVEL_UP, _ => levels++, this);
        const int Helmet = 50500002;
        // The loop below expects a stamp for level 2 and one for level 3, so the account has to
        // start at level 1. The 20 in Exp is what the bar must show at the very end.
        ZClient.Account!.Level = 3;
        ZClient.Account.Exp = 20;
        ZClient.Account.ImageIndex = Helmet;
        ZClient.Account.ActionPoint += 22 + 23 + 1; // the gifts of two levels, and one that grew back during the flight
        // The stamp is hidden until a level is reached, hence includeInactive. Single also fails
        // if the window ever holds a second one.
        SceneObject stamp = _game.Open<UIBattleResultWindow>().Object
            .AllBelow<UILevelUpCongratulationWindow>(includeInactive: true).Single().Object;
        foreach ((string level, int gift) in new[] { ("2", 22), ("3", 23) })
        {
            // Being active isn't enough: in the second round the stamp could still be up from the
            // first, and only the number tells them apart.
            _game.Run(() => Wait.Until(() => stamp.ActiveSelf && stamp.AllBelow<UIText>().Exists(text => text.Text == level)));
            _game.Wait(0.2);
            Assert.Contains(stamp.AllBelow<UIImage>(), image => image.OverrideSprite?.Name.EndsWith($"{Helmet}") == true);
            _game.Tap("LevelUp"); // the stamp falls at once
            Assert.True(stamp.ActiveSelf);
            Assert.True(_game.Shows($"A gift of {gift} energy"));
            _game.Wait(1);
            // The first tap only hurried the stamp. This one, a second later, counts as having
            // read it and lets the next level or the bar go on.
            _game.Tap("LevelUp");
        }

        _game.Wait(3);
        Assert.Equal(2, levels);
        Assert.True(_game.Shows("20/ "));
        GameEventManager.UnregisterEvent(this);
    }

    [Theory]
    [InlineData(20000101, "Coming home")]
    [InlineData(20100001, "Fished out in time")] // an endless run goes on until nobody is left in the air
    public void Only_who_landed_comes_home(long stage, string says)
    {
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, stage);
        _game.Open<UIBattleResultWindow>();
        _game.Wait(5);
        _game.TapText("Go On");
        _game.Wait(2);
        Assert.True(_game.Shows(says));
    }

    [Fact]
    public void Stars_of_a_race_are_unseen_until_they_land()
    {
        // Takes whichever race the stage table lists first, so no ID has to be kept up to date
        // here. First throws if there is none.
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID,
            ZentorDocument.Instance!.Stages.First(row => row.Value.SubType == Design.StageSubType.Pvp).Key);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE, new ZCalcuateScore { PVPRank = 1 });
        _game.Open<UIBattleResultWindow>();
        _game.Wait(5);
        _game.TapText("Go On");
        _game.Wait(0.1);
        CanvasGroup[] stars = [.. _game.Find("StarRoot").AllBelow<CanvasGroup>()];
        // Assert.All passes on an empty array, so without this line a renamed or missing star
        // would go unnoticed.
        Assert.NotEmpty(stars);
        Assert.All(stars, star => Assert.Equal(0, star.Alpha));
        _game.Wait(3);
        Assert.All(stars, star => Assert.Equal(1, star.Alpha));
    }

    [Fact]
    public void Windows_of_the_film_count_down_whatever_the_mouse_does_and_list_what_it_brought()
    {
        _game.Open<UIADBonusRewardWindow>(offer => offer.Setup([Reward(Coin, 100)], 3));
        // At most 40 turns of 0.1 s make 4 s, more than the 3 s given to Setup. The pointer moves
        // by one pixel each turn, so the window closes in time only if movement doesn't restart
        // the countdown.
        for (int i = 0; i < 40 && _game.Windows.TopWindow is UIADBonusRewardWindow; i++)
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new(300 + i, 300)));
            _game.Wait(0.1);
        }

        Assert.Null(_game.Windows.TopWindow);
        UIADBonusRewardReceivedWindow received =
            _game.Open<UIADBonusRewardReceivedWindow>(window => window.Setup([Reward(Coin, 100), Reward(Manual, 2)]));
        Assert.Equal(2, received.Object.AllBelow<UIRewardItem>().Count);
        // The task is taken before the tap to show that it stays open until the button is pressed,
        // and then ends with true.
        Task<bool> finish = received.WaitFinish();
        Assert.False(finish.IsCompleted);
        _game.Tap("OkButton");
        Assert.True(_game.Run(() => finish));
    }

    [Fact]
    public void Who_was_shot_down_in_a_race_isnt_told_to_fly_faster()
    {
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20100121L);
        // 90 seconds read as 01:30, so the time itself is still shown. Only the advice containing
        // "within" must be missing.
        GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE, new ZCalcuateScore { Time = 90, StageGrade1 = (int)Design.StageGrade.F });
        _game.Open<UIBattleResultWindow>();
        _game.Wait(1);
        Assert.True(_game.Shows("01:30"));
        Assert.False(_game.Shows("within"));
    }

    [Fact]
    public void Each_figure_has_its_own_grade()
    {
        // Two different grades, so that a mix-up of the rows would show: the first belongs to the
        // time, the third to the armor.
        GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE,
            new ZCalcuateScore { StageGrade1 = (int)Design.StageGrade.A, StageGrade3 = (int)Design.StageGrade.C });
        _game.Open<UIBattleResultWindow>();
        _game.Wait(1);
        Assert.Equal((ZUtility.GetRankSpriteName((int)Design.StageGrade.A), ZUtility.GetRankSpriteName((int)Design.StageGrade.C)),
            (GradeOf(ZDefine.LOCALIZATION_BATTLE_RESULT_TIME), GradeOf(ZDefine.LOCALIZATION_BATTLE_RESULT_ARMOR)));

        // Climbs from the title's text two levels up to its row and looks for the grade there, so
        // it depends on how deep the title is nested.
        static string? GradeOf(long title) =>
            HeadlessGame.FindText(LocalizationManager.Get(title))!.Object.Parent!.Parent!
                .Find("Grade")!.Get<UIImage>()!.OverrideSprite?.Name;
    }

    [Fact]
    public void A_tap_counts_once_and_only_when_its_page_is_there()
    {
        UIBattleResultWindow window = _game.Open<UIBattleResultWindow>();
        _game.Wait(0.5);
        _game.Do(() => window.GoBack()); // too early
        _game.Wait(5);
        _game.TapText("Go On");
        // Were this tap counted, the window would be closed by the check four seconds later. The
        // same call after that wait does close it.
        _game.Do(() => window.GoBack()); // the second page has just begun
        _game.Wait(4);
        Assert.True(_game.Windows.IsWindowOpened(nameof(UIBattleResultWindow)));
        _game.Do(() => window.GoBack());
        _game.Wait(0.5);
        Assert.False(_game.Windows.HasWindowOpened);
    }

    [Fact]
    public void Presses_hurry_the_figures_but_skip_no_new_level()
    {
        ZClient.Account!.Level = 2;
        SceneObject stamp = _game.Open<UIBattleResultWindow>().Object
            .AllBelow<UILevelUpCongratulationWindow>(includeInactive: true).Single().Object;
        _game.Tap("Slip");
        _game.Wait(1);
        Assert.True(stamp.ActiveSelf);
        // The first of the three taps makes the stamp fall, the other two come too soon to dismiss
        // it. The hint and a tap that counts need another second.
        for (int i = 0; i < 3; i++)
            _game.Tap("LevelUp"); // whoever presses so fast hasn't read it
        Assert.True(stamp.ActiveSelf);
        Assert.False(_game.Shows("Click to go on"));
        _game.Wait(1);
        Assert.True(_game.Shows("Click to go on"));
        _game.Tap("LevelUp");
        _game.Wait(1);
        _game.TapText("Go On");
        Assert.True(_game.Find("Page2").ActiveSelf);
    }

    [Fact]
    public void A_hold_that_is_full_is_shown_to_its_last_crate()
    {
        // Coins are left out because found coins are merged with them, and the count below needs
        // one crate for each ID.
        long[] things = [.. ZentorDocument.Instance!.Items.Keys.Where(id => id != Coin).Take(30)];
        GameData.SetData(ZDefine.KEY_GAME_BATTLE_RESULT, Flight([.. things.Select(id => Reward(id, 1_234_567))], 0));
        UIBattleResultWindow window = _game.Open<UIBattleResultWindow>();
        _game.Wait(5);
        _game.TapText("Go On");
        _game.Wait(6);
        // Plus the reward for the S.
        Assert.Equal(things.Length + 1, _game.Find("Page2").AllBelow<UIBattleRewardItem>().Count(item => item.Object.ActiveInHierarchy));
        _game.Do(() => window.GoBack());
        _game.Wait(0.5);
        Assert.False(_game.Windows.IsWindowOpened(nameof(UIBattleResultWindow)));
        Assert.Empty(_game.Errors);
    }

    /// <summary>
    /// In the first row 100 coins of the stage and 30 found make 130, while in the second the 30
    /// have nothing to join and come last. int.MaxValue + 1 stays at 2,147,483,647 instead of
    /// turning negative. Three passes of 100 and 2 add up to 300 and 6. A null answer leaves the
    /// hold empty without an error.
    /// </summary>
    [Theory]
    [InlineData("coins found lie with those that the stage pays", "130 2 Grade S:20")]
    [InlineData("or come behind the rest", "2 30 Grade S:20")]
    [InlineData("more than a number can hold", "2,147,483,647 Grade S:20")]
    [InlineData("all passes of a sweep in one", "300 6 Today:1")]
    [InlineData("nothing at all", "")]
    public void The_hold_shows_what_the_server_gave(string answer, string expected)
    {
        GameData.SetData(ZDefine.KEY_GAME_BATTLE_RESULT, _answers[answer]);
        _game.Open<UIBattleResultWindow>();
        _game.Wait(5);
        _game.TapText("Go On");
        _game.Wait(3);
        string[] seen = [.. _game.Find("Page2").AllBelow<UIBattleRewardItem>().Where(item => item.Object.ActiveInHierarchy).Select(item =>
        {
            string[] texts = [.. item.Object.AllBelow<UIText>().Where(text => text.Object.ActiveInHierarchy).Select(text => text.Text)];
            // The first text is the amount, and the last may be a label: a crate reading 20 and
            // "Grade S" becomes "Grade S:20", one without a label just its amount.
            return texts[^1] is "First time" or "Grade S" or "Today" ? $"{texts[^1]}:{texts[0]}" : texts[0];
        })];
        Assert.Equal(expected, string.Join(" ", seen));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Offer_of_a_film_waits_for_a_player_who_looks_elsewhere()
    {
        UIADBonusRewardWindow offer = _game.Open<UIADBonusRewardWindow>(window => window.Setup([Reward(Coin, 100)], 10));
        _game.Do(() => Device.TellFocus(false));
        // Twice the 10 s of the offer pass without focus and must not count. The 11 s after the
        // focus returns are enough to close it.
        _game.Wait(20);
        Assert.True(offer.Object.ActiveSelf);
        _game.Do(() => Device.TellFocus(true));
        _game.Wait(11);
        Assert.False(offer.Object.ActiveSelf);
    }

    /// <summary>
    /// The 20 stones for the S are in each answer built here, which is why those rows end in "Grade
    /// S:20" and the full hold has one crate more.
    /// </summary>
    private static NetStageResultAck Flight(RewardItem[] rewards, int coins) =>
        new() { StageReward = rewards, DropCoin = coins, SReward = [Reward(Stone, 20)] };

    private static IDtoRewardItems Pass() => new(1, [Reward(Coin, 100), Reward(Manual, 2)]);
}
