/*
 * Plays battles to their end and checks what follows: the defeat panel with its offer to continue,
 * the victory banner, and the way back out of the flight. Most tests build a BattleScene whose
 * first four seconds have already run, bring the end about with Lose or by setting BossDefeated,
 * let time pass with Game.Wait and then ask the display what it shows. Flags are a value, so the
 * result of Set must be written back, and the scene reacts only in later steps, which is why a
 * wait follows. Input arrives as a Tap on a named control, as a raw event through Input.Post, or
 * as a direct call of a handler.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.BattleView;

public sealed class BattleEndTests
{
    /// <summary>
    /// The tests with this stage move the score's StartTime back by Stage.TimeLimited, so it has to
    /// be a stage with a time limit.
    /// </summary>
    private const long AgainstTheClock = 20100103;
    private const long Sign = 31; // the buff of an enemy that is about to strike
    /// <summary>
    /// An item whose drop joins the world under the asset name "drop-coin", by which the pick-up
    /// test finds it.
    /// </summary>
    private const long Coin = 60000003;

    [Fact]
    public void A_lost_stage_is_reported_once_however_often_the_panel_is_tapped()
    {
        using var battle = new BattleScene(BattleScene.First);
        int reports = 0;
        // GameEventManager is static and outlives the battle, so the handler is registered under
        // this test instance and taken off again by the same key.
        GameEventManager.RegisterEvent(EGameEvent.STAGE_FAILED, _ => reports++, this);
        // With ContinueCount at the length of Continues no further continue is left to offer, so
        // GoHome can be tapped right after the defeat.
        battle.World.Stage!.ContinueCount = battle.World.Stage.Continues!.Length;
        battle.Lose();
        battle.Game.Tap("GoHome");
        battle.Game.Tap("GoHome");
        // A third request arrives past the button, this time with a jump target. The first tap has
        // already settled the way, so neither the count of reports nor the shortcut page may
        // change.
        battle.Game.Do(() => battle.Display.OnDefeatPointerDownWithJump(2));
        GameEventManager.UnregisterEvent(this);
        Assert.Equal(1, reports);
        Assert.False(GameData.HasData("Shortcut.Page"), "a jump after the tap changed the way");
    }

    [Fact]
    public void The_offer_to_continue_runs_out_in_real_time()
    {
        using var battle = new BattleScene(BattleScene.Training, freeContinue: true);
        battle.Lose();
        // The defeat has already frozen the scene. A pause on top of it must not take hold, or the
        // offer below would be hidden by a paused battle.
        battle.Game.Do(battle.Scene.PauseImmediate); // too late for that
        battle.Game.Wait(1);
        Assert.True(battle.Scene.IsFreezed && !battle.Scene.IsPause && battle.Sees("GiveUp"));
        // Lose runs 0.1 s and the wait above 1 s, so after this one about 10.6 s have passed and
        // the offer still stands. One more second, at about 11.6 s, must have ended it. The scene
        // is frozen meanwhile, so the countdown can't depend on battle time.
        battle.Game.Wait(9.5);
        Assert.True(battle.Sees("GiveUp"));
        battle.Game.Wait(1);
        Assert.True(battle.Sees("GoHome") && !battle.Sees("GiveUp"));
    }

    [Fact]
    public void Who_continues_flies_on_with_a_fresh_team()
    {
        using var battle = new BattleScene(BattleScene.Training, freeContinue: true);
        // Kept to show that continuing brings in a new entity instead of reviving the one that was
        // shot down.
        ZEntity fallen = battle.Scene.MainEntity!;
        battle.Lose();
        battle.Game.Wait(3);
        battle.Game.Tap("ContinueBtn");
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400))); // or the pause would come
        battle.Game.Wait(1);
        Assert.False(battle.Display.IsResultShown || battle.Scene.IsFreezed
            || battle.World.Flags.Any(ZWorldFlags.TeamDefeated | ZWorldFlags.Reacting));
        Assert.NotSame(fallen, battle.Scene.MainEntity);
        // The display holds its own reference to the aircraft it reports on. If it kept the fallen
        // one, health and skills would be shown for an entity that is out of the battle.
        Assert.Same(battle.Scene.MainEntity, battle.Display.Target);
        Assert.Equal(0, battle.World.Stage!.ContinueCount); // free continues aren't counted
        // Twelve seconds are longer than the whole countdown, so a countdown left running from the
        // first offer would have brought up GoHome by now.
        battle.Game.Wait(12);
        Assert.False(battle.Sees("GoHome"), "the countdown went on");

        // The second defeat in the same battle checks that the panel is set back after a continue
        // and its button works again.
        battle.Lose();
        battle.Game.Wait(3);
        battle.Game.Tap("ContinueBtn");
        Assert.False(battle.Display.IsResultShown, "the second offer can't be taken");
    }

    [Fact]
    public void Toby_in_support_protects_whoever_leads_also_after_a_continue()
    {
        // The support carries WhoeverLeads; what is counted is Protection, the skill that has to
        // turn up on the leading aircraft because of it.
        const int WhoeverLeads = 62010024, Protection = 62010022;
        using var game = new HeadlessGame(); // for its design data
        ZWorldConfig config = BattleRunner.DesignConfig(BattleScene.First);
        // Replaces the first support's whole list, so that this skill is the only one it brings
        // along.
        config.Team.Supports[0].Skills = [new ZLevelID(WhoeverLeads, ZLevel.One)];
        using var battle = new BattleRunner(BattleScene.First, 1, config);
        Assert.Equal(1, Protections());
        // Continuing puts a fresh team at the start position. The protection sat on the old
        // leader, so the new one must be given it again, and exactly once.
        battle.World.ContinueTeam(config.StartPosition);
        Assert.Equal(1, Protections());

        // Run takes the frame to reach, not a number of frames, hence the current frame plus
        // twelve seconds' worth. Both calls drive the same battle on, and the target is looked up
        // after the run because the continue exchanges it.
        int Protections()
        {
            battle.Run(battle.Frame + 12 * FixedTime.FramesPerSecond);
            return battle.World.UserControl.Target!.Skills!.Count(skill => skill.ID == Protection);
        }
    }

    [Theory]
    [InlineData("ContinueBtn")]
    [InlineData("GiveUp")]
    public void A_press_that_was_meant_for_the_aircraft_answers_no_offer(string under)
    {
        using var battle = new BattleScene(BattleScene.First, freeContinue: true);
        battle.Lose();
        // Stepping until the control has just appeared puts the press at the earliest moment, when
        // a finger that was still steering would hit it.
        while (!battle.Sees(under))
            battle.Game.Step();
        Vector3 place = battle.Game.Find(under).Rect.ToWorld(default);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(place.X, place.Y)));
        battle.Game.Wait(1.5);
        // Down and up hit the same control, which would otherwise make a click. Holding for 1.5 s
        // shows that the moment of the press counts, not that of the release.
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new(place.X, place.Y)));
        battle.Game.Wait(0.5);
        Assert.True(battle.Display.IsResultShown && battle.Sees(under));
        // A new tap at the same place must work, so the panel ignores early presses only for a
        // while and not for good.
        battle.Game.Tap(under);
        battle.Game.Wait(0.5);
        Assert.False(battle.Sees(under));
    }

    [Fact]
    public void Who_continues_and_lets_go_finds_the_way_back()
    {
        using var battle = new BattleScene(BattleScene.First, freeContinue: true);
        battle.Lose();
        battle.Game.Wait(3);
        battle.Game.Tap("ContinueBtn");
        // Unlike in the test of the fresh team, no finger is put down after the tap. With nobody
        // steering, the scene pauses by itself and shows the way out.
        battle.Game.Wait(1);
        Assert.True(battle.Scene.IsPause && battle.Sees("TurnBack"));
    }

    [Fact]
    public void Who_presses_again_before_the_server_has_answered_flies_on()
    {
        using var battle = new BattleScene(BattleScene.First, freeContinue: true);
        battle.Lose();
        battle.Game.Wait(3);
        // The cover fills the screen and its NullGraphic takes the press posted below, so the
        // battle doesn't get to see the finger go down.
        SceneObject cover = SceneObject.CreateUi("Cover"); // as long as the request runs
        cover.Rect.Fill();
        cover.Add<NullGraphic>();
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400), IsSecond: true));
        battle.Game.Step();
        cover.Destroy();
        battle.Game.Step();
        // No PointerUp was posted, so the finger is still held when the continue goes through. The
        // battle has to notice a finger whose press it missed; otherwise it would pause as in the
        // test above.
        battle.Game.Run(battle.Display.OnContinue);
        battle.Game.Wait(1);
        Assert.True(battle.Scene is { IsPause: false, MoveBehaviour.HaveControl: true });
    }

    [Fact]
    public void Who_has_too_few_stones_can_only_give_up()
    {
        using var battle = new BattleScene(BattleScene.First); // without a signed-in player there are no stones
        battle.Lose();
        battle.Game.Wait(3);
        // freeContinue is off here, so continuing has a price. The tap must leave the offer
        // standing, because GiveUp is then the only way on.
        battle.Game.Tap("ContinueBtn");
        Assert.True(battle.Display.IsResultShown && battle.Sees("GiveUp"));
        battle.Game.Tap("GiveUp");
        Assert.True(battle.Sees("GoHome"));
    }

    [Fact]
    public void An_endless_run_counts_although_the_server_refuses_to_continue_it()
    {
        const long Endless = 20100001;
        using var battle = new BattleScene(Endless);
        battle.Game.SignIn();
        long player = ZClient.Account!.ID.ID;
        // The flight is handed over before StageEnter, so that the server knows of an entry into
        // this stage which the end of the run can refer to.
        battle.Game.Do(() => ZUtility.HandOverFlight(Endless, EFleetType.EFleetType_FleetInfinity));
        battle.Game.Run(() => ZClient.Instance!.StageEnter(Endless, EFleetType.EFleetType_FleetInfinity, 0));
        battle.Lose();
        battle.Game.Wait(3);
        // Changes the account on the server only. The client still goes by the stones it knew, so
        // it sends the request and the refusal comes from the server.
        battle.Game.Servers.Patron.Look(player, other => other.Account.Stone = 0); // spent on another computer meanwhile
        battle.Game.Tap("ContinueBtn");
        battle.Game.Run(() => Wait.Until(() => MessageBox.Instance!.Object.ActiveSelf));
        battle.Game.Run(MessageBox.Instance!.ButtonConfirmOnClick);
        battle.Game.Wait(1);
        // The end of the run is reported by requests that are still under way after the box is
        // closed. Reading the server's account before they are answered would show the old state.
        battle.Game.Run(() => Wait.While(() => ZClient.Instance!.Unanswered > 0));
        Assert.Equal("", battle.Game.Servers.Patron.Look(player, home => home.Account.EnteringStage));
    }

    [Fact]
    public void The_offer_to_continue_waits_for_who_uses_another_program()
    {
        using var battle = new BattleScene(BattleScene.First, freeContinue: true);
        battle.Lose();
        battle.Game.Wait(3);
        battle.Game.Do(() => Device.TellFocus(false));
        // Longer than the countdown of about eleven seconds, so the offer would be gone if time
        // without focus counted. The same wait after the focus has returned must then end it.
        battle.Game.Wait(12);
        Assert.True(battle.Sees("GiveUp"));
        battle.Game.Do(() => Device.TellFocus(true));
        battle.Game.Wait(12);
        Assert.True(battle.Sees("GoHome"));
    }

    [Fact]
    public void No_continue_is_sold_once_the_time_has_run_out()
    {
        using var battle = new BattleScene(AgainstTheClock, freeContinue: true);
        // Leaves half a second on the clock: with a limit of 100 and a timer at 4, StartTime
        // becomes -95.5, so 99.5 have passed. A free continue is granted, so only the clock can be
        // the reason for withholding the offer.
        battle.World.CalcuateScore!.StartTime = battle.World.Timer.Now - battle.World.Stage!.TimeLimited + Fixed.Half;
        battle.Lose();
        battle.Game.Wait(2);
        Assert.True(battle.Sees("GoHome") && !battle.Sees("GiveUp"));
    }

    [Fact]
    public void Nobody_fires_on_behind_the_banner_of_a_flight_lost_to_the_clock()
    {
        using var battle = new BattleScene(AgainstTheClock);
        // The limit has been reached exactly, and Lose isn't called: the battle has to find out
        // about the defeat by itself, freeze and show the panel without an offer.
        battle.World.CalcuateScore!.StartTime = battle.World.Timer.Now - battle.World.Stage!.TimeLimited;
        battle.Game.Wait(2);
        Assert.True(battle.Sees("GoHome") && battle.Scene.IsFreezed);
    }

    [Fact]
    public void A_defeat_tells_how_far_it_went()
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.World.Mileage._CurrentMileage = battle.World.Stage!.TotalMileage * Fixed64.Half;
        // ShowDefeat is called directly and repeatedly on one scene, so it has to work out its
        // text afresh from the state of the world each time.
        battle.Game.Do(battle.Display.ShowDefeat);
        Assert.Contains("50% of the way", Told());

        battle.World.Mileage._CurrentMileage = battle.World.Stage.TotalMileage; // where the last formation waits
        // The whole way is flown, but the battle is lost all the same, so the figure stops at 99.
        battle.Game.Do(battle.Display.ShowDefeat);
        Assert.Contains("99% of the way", Told());

        // An ordinary enemy is made the boss by its tag alone. The mileage stays at its full
        // value, which shows that a boss in the world takes precedence over the way flown.
        ZEntity boss = battle.World.Entities.First(entity => entity.Group?.GroupID == ZWorld.EnemyGroupID && entity.Tags.Any(ZTags.UNIT));
        boss.Tags = boss.Tags.Set(ZTags.BOSS);
        // Takes a quarter off the full health: of 200 points 150 remain, and the panel must tell
        // the part that is gone, 25%.
        boss.Attributes!.HP.Value = boss.Attributes.HP.Max - boss.Attributes.HP.Max / 4L;
        battle.Game.Do(battle.Display.ShowDefeat);
        Assert.Contains("25% beaten", Told());

        string Told() => battle.Game.Find("wayText").Get<UIText>()!.Text;
    }

    [Theory]
    [InlineData("Pilots", UILobbyBarPage.UISubPageType.WingmanTraining)]
    [InlineData("Workshop", UILobbyBarPage.UISubPageType.TechCenter)]
    public void A_defeat_leads_to_where_one_gets_stronger(string button, UILobbyBarPage.UISubPageType house)
    {
        using var battle = new BattleScene(BattleScene.First);
        // The battle isn't lost here, so the panel may still be hidden: inactive buttons are
        // searched too and the click is raised without a pointer. Single fails if the name is
        // missing or used twice.
        battle.Game.Do(() =>
            battle.Display.Object.AllBelow<UIButton>(includeInactive: true).Single(way => way.Object.Name == button).Click.Raise());
        // The default of -1 stands for a key that was never set, so a button that does nothing
        // fails here.
        Assert.Equal((int)house, GameData.GetData(ZDefine.KEY_SHORTCUT_BASE_PAGE, -1));
    }

    [Fact]
    public void Turning_back_asks_first()
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.Tap("Pause");
        battle.Game.Wait(0.5);
        battle.Game.Tap("TurnBack");
        battle.Game.Wait(0.5);
        // The tap may only open the question. Leaving starts after it has been confirmed.
        Assert.True(battle.Game.Shows("Turn Back?") && !battle.Display.IsLeaving);
        battle.Game.Tap("confirmBtn");
        battle.Game.Run(() => Wait.Until(() => battle.Display.IsLeaving)); // the box goes first
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fallen_boss_brings_victory_and_the_way_home(bool byKey)
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.World.Flags = battle.World.Flags.Set(ZWorldFlags.BossDefeated);
        // Three seconds after the victory the hint must still be absent; after seven more it must
        // be there, since the tap below needs it.
        battle.Game.Wait(3);
        Assert.False(battle.Sees("Hint"), "the last explosions are covered");
        battle.Game.Wait(7); // the figure, and the way home
        if (byKey)
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        else
            battle.Game.Tap("Hint");
        battle.Game.Wait(0.1);
        Assert.True(battle.Display.IsLeaving);
        // The score has to lie in GameData by the time the battle is left, since it is handed on
        // there and not by the scene.
        Assert.IsType<ZCalcuateScore>(GameData.GetData(ZCalcuateScore.ScoreKey, null));
    }

    [Fact]
    public void A_won_flight_that_the_server_does_not_know_holds_nobody_at_its_banner()
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.SignIn(); // without an entry into the stage, as if another computer had flown meanwhile
        battle.World.Flags = battle.World.Flags.Set(ZWorldFlags.BossDefeated);
        // Being signed in, the client reports the victory, and the server's refusal opens this
        // box. Once it is confirmed, the banner must still offer its hint and let the player go.
        battle.Game.Run(() => Wait.Until(() => MessageBox.Instance!.Object.ActiveSelf));
        battle.Game.Run(() => MessageBox.Instance!.ButtonConfirmOnClick());
        battle.Game.Run(() => Wait.Until(() => battle.Sees("Hint")));
        battle.Game.Wait(1);
        battle.Game.Tap("Hint");
        battle.Game.Run(() => Wait.Until(() => battle.Display.IsLeaving));
    }

    [Fact]
    public void A_victory_ends_the_warning_that_the_aircraft_is_nearly_lost()
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.Scene.MainEntity!.Attributes!.HP.Value = 1L;
        // Setting HP changes only the world; the display learns of it through this call, which
        // switches the warning on.
        battle.Game.Do(() => battle.Display.UpdateHP(ZBattleHPLinkType.Player));
        // The warning is found by its place as the first child below the switch, so it depends on
        // the order of children in the battle's template.
        SceneObject red = battle.Display.Object.GetBelow<ZAnimatorStateSwitchBoolean>()!.Object.Children[0];
        Assert.True(red.ActiveSelf);
        battle.Game.Do(battle.Display.ShowVictory);
        Assert.False(red.ActiveSelf);
    }

    [Fact]
    public void Guns_are_seen_to_fire_until_the_battle_is_won()
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.Game.Wait(4);
        Assert.NotEmpty(Seen());
        battle.World.Flags = battle.World.Flags.Set(ZWorldFlags.BossDefeated);
        battle.Game.Wait(0.2);
        // Shots already in the air at the victory may stay visible. The snapshot, taken once the
        // flag has had time to act, separates them from those fired later.
        HashSet<ZEntity> before = [.. battle.World.Entities];
        battle.Game.Wait(2);
        Assert.DoesNotContain(Seen(), shot => !before.Contains(shot));

        // A shot counts as seen only if it has a Behaviour, its picture. The world may go on
        // making shots after the victory as long as they get none. The query runs anew at each
        // call.
        IEnumerable<ZEntity> Seen() => battle.World.Entities.Where(entity => entity.Tags.Any(ZTags.PROJ_ALL) && entity.Behaviour != null);
    }

    [Fact]
    public void After_a_victory_enemies_warn_no_more_and_fire_only_until_the_last_wave_takes_them_along()
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.Game.Wait(4);
        ZEntity enemy = battle.World.Entities.First(entity => entity.Group?.GroupID == ZWorld.EnemyGroupID && entity.Tags.Any(ZTags.UNIT));
        var visual = (ZEntityBehaviour)enemy.Behaviour!;
        var flash = new Flash { Kind = ZEntityEventKind.WillJoin };
        visual.EventHandlers.Add(flash);
        // Fired once before the victory to prove that the handler is reached at all; otherwise an
        // unchanged count at the end would mean nothing.
        Fire();
        Assert.Equal(1, flash.Seen);

        battle.World.Flags = battle.World.Flags.Set(ZWorldFlags.BossDefeated);
        battle.Game.Wait(0.2);
        ZBuff sign = ZBuff.FromDesign(ZentorDocument.Instance!.Buffs[Sign], default);
        sign.Owner = enemy;
        // Tells the scene of the buff directly, without adding it to the world, so that only the
        // scene's decision whether to show it is tested.
        battle.Game.Do(() => battle.Scene.OnBuffEvent(ZBuffEventArg.Added(sign)));
        Assert.Empty(visual.Buffs);
        battle.Game.Do(() => battle.Scene.Sweep(visual.Transform.Position));
        battle.Game.Wait(0.5);
        // The picture must still belong to this enemy. Had it been given back and used for
        // another, its being hidden would say nothing about the sweep.
        Assert.Same(enemy, visual.Entity);
        Assert.False(visual.VisualNode!.ActiveSelf);
        Fire();
        Assert.Equal(1, flash.Seen);

        void Fire() => battle.Game.Do(() => ((IEntityBehaviour)visual).OnEvent(battle.Scene, ZEntityEventKind.WillJoin));
    }

    [Fact]
    public void What_can_be_picked_up_outlasts_the_last_wave()
    {
        using var battle = new BattleScene(BattleScene.Training);
        ZEntity enemy = battle.World.Entities.First(entity => entity.Group?.GroupID == ZWorld.EnemyGroupID && entity.Tags.Any(ZTags.UNIT));
        battle.Game.Do(() => new ZEffectDrop().Drop(enemy, [ItemProb.ParseAsBattleItem(default, Coin, ZLevel.One)]));
        battle.World.Flags = battle.World.Flags.Set(ZWorldFlags.BossDefeated);
        battle.Game.Wait(0.2);
        ZEntity coin = battle.World.Entities.First(entity => entity.Asset == "drop-coin");
        var visual = (ZEntityBehaviour)coin.Behaviour!;
        // The same sweep that hides an enemy in the test above, aimed right at the coin, must
        // leave it visible.
        battle.Game.Do(() => battle.Scene.Sweep(visual.Transform.Position));
        battle.Game.Wait(0.5);
        Assert.Same(coin, visual.Entity);
        Assert.True(visual.VisualNode!.ActiveSelf);
    }

    [Fact]
    public void What_cant_be_shown_costs_only_itself()
    {
        using var battle = new BattleScene(BattleScene.Training);
        var visual = (ZEntityBehaviour)battle.Scene.MainEntity!.Behaviour!;
        var flash = new Flash { Kind = ZEntityEventKind.Debut };
        // The broken handler stands first on purpose: an exception that ended the round would keep
        // the second one from being reached.
        visual.EventHandlers.AddRange([new Broken { Kind = ZEntityEventKind.Debut }, flash]);
        battle.Game.Do(() => visual.OnEvent(battle.Scene, ZEntityEventKind.Debut));
        Assert.Equal(1, flash.Seen);

        // A null entry makes the scene fail while it works through the world's commands. The
        // victory set next must still get through to the display.
        battle.World.Commands.BuffDirtyEvents.Add(null!);
        battle.World.Flags = battle.World.Flags.Set(ZWorldFlags.BossDefeated);
        battle.Game.Wait(1);
        Assert.True(battle.Display.IsResultShown, "the battle never ends");
        // One error from the broken handler and one from the null entry: each failure is recorded,
        // and recorded only once.
        Assert.Equal(2, battle.Game.Errors.Count);
    }

    private sealed class Broken : ZEntityBehaviourEventHandler
    {
        public override void OnEvent(ZWorldBehaviour world) => throw new InvalidOperationException("broken");
    }

    /// <summary>
    /// Counts how often events of its Kind reach a picture's handlers, so a test can tell a
    /// suppressed event from a delivered one.
    /// </summary>
    private sealed class Flash : ZEntityBehaviourEventHandler
    {
        public int Seen { get; private set; }

        public override void OnEvent(ZWorldBehaviour world) => Seen++;
    }
}
