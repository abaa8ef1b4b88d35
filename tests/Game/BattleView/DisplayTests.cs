/*
 * Plays battles as a player would and checks what the display does: pausing and flying on, firing
 * skills, the boss's bar and music, and what may lie over the aircraft. Tests post pointer and key
 * events to Input, let the game run with Wait and then read the scene, since an event needs
 * running frames to take effect. A held pointer steers, a short tap hands the lead to another
 * pilot, and letting go for longer pauses the battle. The lengths of the waits are therefore part
 * of what is tested and can't be changed freely.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Tests.BattleView;

public sealed class DisplayTests
{
    /// <summary>
    /// The first three are stages to start a battle with, while Midge is a row among the design's
    /// units.
    /// </summary>
    private const long EndlessRun = 20100001, GunsAshore = 20000102, Race = 20100121, Midge = 70000001;

    /// <summary>
    /// A point on the screen where a press steers and hits no button.
    /// </summary>
    private static readonly Vector2 _sea = new(450, 400);

    [Fact]
    public void The_pause_holds_the_battle_and_a_touch_lets_it_go_on()
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.Game.Tap("Pause");
        battle.Game.Wait(0.5);
        int frame = battle.World.Timer.CurLogicalFrame;
        // Read before the further second passes, so the menu must have faded in within half a
        // second, though the battle's own frames stand still.
        float menu = battle.Scene.MenuBehaviour!.Get<CanvasGroup>()!.Alpha;
        battle.Game.Wait(1);
        Assert.Equal(frame, battle.World.Timer.CurLogicalFrame);
        Assert.Equal(1, menu); // it has come in although the battle stands still

        Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea));
        battle.Game.Wait(1);
        // More than 16 frames in a second show that the battle really runs and didn't just let a
        // single frame through.
        Assert.True(battle.World.Timer.CurLogicalFrame > frame + 16);

        // Lifting the finger opens the menu after a moment, unless the finger returns.
        Input.Post(new InputEvent(InputKind.PointerUp, 0, _sea));
        battle.Game.Wait(0.2);
        Assert.False(battle.Scene.IsPause);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea));
        // Long enough for the menu to have opened if the first lift still counted. The returning
        // finger must cancel it, not just put it off.
        battle.Game.Wait(1);
        Assert.False(battle.Scene.IsPause);
        Input.Post(new InputEvent(InputKind.PointerUp, 0, _sea));
        battle.Game.Wait(0.5);
        Assert.True(battle.Scene.IsPause);
    }

    /// <summary>Each tap lets the next pilot lead. Only who follows a fallen one can't be hurt at first.</summary>
    [Fact]
    public void Whoever_taps_on_and_on_can_be_shot_down()
    {
        using var battle = new BattleScene(BattleScene.First);
        // A finger is up for only 0.1 seconds between taps, too short for the pause to open, so
        // each touch is a tap in flight.
        for (int tap = 0; tap < 12; tap++)
        {
            Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea));
            battle.Game.Wait(0.1);
            Input.Post(new InputEvent(InputKind.PointerUp, 0, _sea));
            battle.Game.Wait(0.1);
        }

        ZEntity leader = battle.Scene.MainEntity!;
        // The flag and its ring are checked apart, as one could remain without the other.
        Assert.False(leader.Attributes!.Buffs.Any(ZEntityBuffs.ImmunityDamage));
        Assert.Empty(((ZEntityBehaviour)leader.Behaviour!).Buffs); // and no ring says so
    }

    [Fact]
    public void Whoever_holds_the_words_of_the_pause_flies_on()
    {
        using var battle = new BattleScene(BattleScene.Training);
        battle.Game.Tap("Pause");
        battle.Game.Wait(0.5);
        // The line is found by how its text begins, so First throws if that wording changes.
        RectTransform line = battle.Scene.MenuBehaviour!.Object.AllBelow<UIText>()
            .First(text => text.Text.StartsWith("Hold the mouse")).Rect;
        Vector3 words = line.ToWorld(new Vector3(line.Area.Centre, 0));

        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(words.X, words.Y)));
        battle.Game.Wait(1);
        // The finger hasn't moved: unlike a button, the words must let a plain press through to
        // the steering.
        Assert.True(battle.Scene is { IsPause: false, MoveBehaviour.HaveControl: true });
    }

    [Theory]
    [InlineData("Resume")]
    [InlineData("TurnBack")]
    [InlineData("Pause")]
    [InlineData("m_SkillBtn")]
    public void In_a_pause_whoever_pulls_away_from_a_button_flies_on(string name)
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.Tap("Pause");
        battle.Game.Wait(0.5);
        // The name may belong to the object itself or to its parent. Single makes the test fail if
        // it fits no button or more than one.
        RectTransform button = battle.Display.Object.AllBelow<ZFlyOnByDragging>()
            .Single(button => button.Object.Name == name || button.Object.Parent!.Name == name).Rect;
        Vector3 middle = button.ToWorld(new Vector3(button.Area.Centre, 0));
        var place = new Vector2(middle.X, middle.Y);

        Input.Post(new InputEvent(InputKind.PointerDown, 0, place));
        // Resting on a button must not end the pause yet. Only the pull of 60 that follows does.
        battle.Game.Wait(0.2);
        Assert.True(battle.Scene.IsPause);
        Input.Post(new InputEvent(InputKind.PointerMove, 0, place - new Vector2(0, 60)));
        battle.Game.Wait(1);
        Assert.True(battle.Scene is { IsPause: false, MoveBehaviour.HaveControl: true });
        // By now the finger steers, so lifting it opens the pause again and doesn't press the
        // button it came from.
        Input.Post(new InputEvent(InputKind.PointerUp, 0, place - new Vector2(0, 60)));
        battle.Game.Wait(0.5);
        Assert.True(battle.Scene.IsPause);
    }

    [Fact]
    public void A_finger_that_slips_on_a_skill_in_flight_still_fires_it()
    {
        using var battle = new BattleScene(BattleScene.First);
        ZBattleSkillButton skill = battle.Display.Object.AllBelow<ZBattleSkillButton>()[0];
        Vector3 middle = skill.Rect.ToWorld(new Vector3(skill.Rect.Area.Centre, 0));
        // Pointer 0 steers throughout while pointer 1 slides 50 across the skill, from 25 left of
        // its middle to 25 right of it, before it is lifted.
        Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea));
        Input.Post(new InputEvent(InputKind.PointerDown, 1, new Vector2(middle.X - 25, middle.Y)));
        battle.Game.Wait(0.1);
        Input.Post(new InputEvent(InputKind.PointerMove, 1, new Vector2(middle.X + 25, middle.Y)));
        Input.Post(new InputEvent(InputKind.PointerUp, 1, new Vector2(middle.X + 25, middle.Y)));
        battle.Game.Wait(0.1);
        // A fill below 1 means that the skill has fired and is cooling. The steering finger must
        // have kept control meanwhile.
        Assert.True(skill.fillAmount < 1 && battle.Scene.MoveBehaviour!.HaveControl);
    }

    /// <summary>A race doesn't wait for who has clicked at the skill and presses there again to fly on.</summary>
    [Fact]
    public void In_a_race_whoever_pulls_away_from_the_skill_steers_and_keeps_it()
    {
        using var battle = new BattleScene(Race);
        ZBattleSkillButton skill = battle.Display.Object.AllBelow<ZBattleSkillButton>()[0];
        Vector3 middle = skill.Rect.ToWorld(new Vector3(skill.Rect.Area.Centre, 0));
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(middle.X, middle.Y)));
        // Ten moves of 40 pull the finger 400 to the left before it rests, still pressed.
        for (int i = 1; i <= 10; i++)
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(middle.X - i * 40, middle.Y)));
        battle.Game.Wait(0.5);
        // A position below 0.3 shows that the aircraft has followed the finger to the left, and a
        // full fill shows that the skill wasn't used.
        Assert.True(battle.Scene.MoveBehaviour!.HaveControl && battle.Scene.PlayerNormalizedPosition < (Fixed)0.3);
        Assert.Equal(1, skill.fillAmount);
    }

    [Fact]
    public void Whoever_presses_beside_the_picture_of_a_wide_window_steers_once_inside()
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.Tap("Pause");
        battle.Game.Wait(0.5);
        Drag();
        Assert.True(battle.Scene is { IsPause: false, MoveBehaviour.HaveControl: true });

        Input.Post(new InputEvent(InputKind.PointerUp, 0, _sea));
        // Letting go brings the pause back, and its menu must be there before TurnBack can be
        // tapped.
        battle.Game.Wait(1);
        battle.Game.Tap("TurnBack");
        battle.Game.Wait(0.5);
        Drag(); // over the question
        // The same drag that ended the pause before must do nothing while the question is open.
        Assert.True(battle.Scene is { IsPause: true, MoveBehaviour.HaveControl: false });

        void Drag()
        {
            // A negative X lies left of the picture. The press begins there, and the pointer comes
            // inside only with the move.
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(-300, _sea.Y)));
            battle.Game.Wait(0.5);
            Assert.True(battle.Scene.IsPause); // it may only give the window its focus
            Input.Post(new InputEvent(InputKind.PointerMove, 0, _sea));
            battle.Game.Wait(0.1);
        }
    }

    [Fact]
    public void The_second_half_of_a_double_click_that_ends_the_pause_is_no_tap_on_the_battle()
    {
        using var battle = new BattleScene(GunsAshore);
        ZEntity leader = battle.Scene.MainEntity!;
        Resume();
        // A press this short would hand over the lead in flight, as the last part of the test
        // shows. Straight after Resume it must neither do that nor pause the battle.
        Press(seconds: 0.07);
        battle.Game.Wait(1);
        Assert.True(!battle.Scene.IsPause && battle.Scene.MainEntity == leader);

        Resume();
        Press(seconds: 1);
        Assert.False(battle.Scene.IsPause); // who keeps it down steers, and pauses by letting go
        // Press waits only 0.1 seconds after letting go, which is too soon for the pause, so
        // another second has to pass.
        battle.Game.Wait(1);
        Assert.True(battle.Scene.IsPause && battle.Scene.MainEntity == leader);

        // The battle is paused here, so this long press first sets it going. The short one follows
        // 0.1 seconds after it is lifted, before the pause can return, and changes the leader.
        Press(seconds: 1, isSecond: false);
        Press(seconds: 0.07, isSecond: false); // in flight both are taps
        ZEntity next = battle.Scene.MainEntity!;
        Assert.Same(next, battle.Display.Target); // whose hit points the large bar shows
        // Marked as a second click like the one after Resume, but no pause has just been ended, so
        // it counts as a tap and the lead moves on again.
        Press(seconds: 0.07);
        Assert.True(next != leader && next != battle.Scene.MainEntity);

        void Resume()
        {
            battle.Game.Tap("Pause");
            battle.Game.Wait(0.5);
            battle.Game.Tap("Resume");
        }

        void Press(double seconds, bool isSecond = true)
        {
            Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea, IsSecond: isSecond));
            battle.Game.Wait(seconds);
            Input.Post(new InputEvent(InputKind.PointerUp, 0, _sea));
            battle.Game.Wait(0.1);
        }
    }

    [Theory]
    [InlineData(ZOptionSetting.HANDED.RIGHT_HANDED)]
    [InlineData(ZOptionSetting.HANDED.LEFT_HANDED)]
    public void The_buttons_lie_under_the_chosen_thumb_and_over_nothing_else(ZOptionSetting.HANDED hand)
    {
        // The hand is chosen before the battle starts, so that the display is laid out for it from
        // the beginning.
        using var battle = new BattleScene(BattleScene.First, before: () => ZOptionSetting.Instance.Handed = hand);
        UIRow buttons = battle.Display.Object.AllBelow<UIRow>().First(row => row.Object.Name == "Skills");
        IEnumerable<Component> bars = battle.Display.Object.AllBelow<ZBattleHPLink>(includeInactive: true)
            .Where(bar => bar.m_Type != ZBattleHPLinkType.Boss);
        (float Left, float Right)[] parts = [.. bars.Prepend(buttons).Select(Span)];
        // Prepend has put the skills at index 0, so this has to be checked before the sort mixes
        // them with the bars.
        Assert.Equal(hand == ZOptionSetting.HANDED.LEFT_HANDED, parts[0].Right < Screen.Size.X / 2);
        Array.Sort(parts);
        Assert.True(parts[0].Left >= 0 && parts[^1].Right <= Screen.Size.X);
        // Tuples sort by Left first, so comparing neighbours is enough to rule out an overlap.
        // Parts may touch: 0 to 100 beside 100 to 200 passes.
        Assert.All(parts.Zip(parts.Skip(1)), pair => Assert.True(pair.First.Right <= pair.Second.Left));

        static (float, float) Span(Component part)
        {
            // Corners 0 and 2 lie diagonally opposite, so their X values are the left and the
            // right edge.
            Span<Vector3> corners = stackalloc Vector3[4];
            part.Rect.GetWorldCorners(corners);
            return (corners[0].X, corners[2].X);
        }
    }

    [Fact]
    public void Escape_pauses_and_goes_on_but_not_behind_a_question()
    {
        using var battle = new BattleScene(BattleScene.First);
        Escape();
        Assert.True(battle.Scene.IsPause);
        battle.Game.Tap("TurnBack");
        battle.Game.Wait(0.5);
        Escape(); // answers the question
        Assert.True(battle.Scene.IsPause);
        // The box needs time to close. An Escape sent earlier could still go to the question
        // instead of the pause.
        battle.Game.Run(() => Wait.While(() => MessageBox.Instance!.Object.ActiveSelf));
        Escape();
        Assert.True(battle.Scene.IsPause); // no finger steers, so the game stays paused

        // This press ends the pause and is never lifted. With a finger down, the second Escape
        // below can let the battle go on, which it couldn't do before.
        Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea));
        battle.Game.Wait(0.5);
        Escape();
        Assert.True(battle.Scene.IsPause);
        Escape();
        Assert.False(battle.Scene.IsPause || battle.Scene.IsFreezed);

        void Escape()
        {
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
            battle.Game.Wait(0.5);
        }
    }

    [Fact]
    public void A_button_that_a_guide_points_at_is_soon_seen_well_also_behind_the_aircraft()
    {
        using var battle = new BattleScene(BattleScene.First);
        CanvasGroup buttons = battle.Game.Find("Buttons").Get<CanvasGroup>()!;
        // Steering far to the right brings the aircraft to the buttons, which then fade to half or
        // less.
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(100, 400)));
        Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(890, 400)));
        battle.Game.Wait(1);
        Assert.InRange(buttons.Alpha, 0, 0.5f);

        battle.Game.Do(() => battle.Scene.Freeze(slowDownGameTime: true));
        battle.Game.Wait(1);
        // The pointer arrow must bring the buttons back to full strength within half a second,
        // although Freeze was told to slow the game down and the aircraft hasn't been steered
        // away.
        battle.Game.Do(() => SceneObject.CreateUi("Arrow").Add<UIPointer>());
        battle.Game.Wait(0.5);
        Assert.Equal(1, buttons.Alpha);
    }

    /// <summary>The button that steers is held all the time: letting go would pause the battle.</summary>
    [Theory]
    [InlineData(Key.RightButton, 0)]
    [InlineData(Key.Space, 0)]
    [InlineData(Key.LeftShift, 1)]
    public void Keys_fire_skills_while_the_mouse_steers(Key key, int skill)
    {
        using var battle = new BattleScene(BattleScene.First);
        // The right button and the space bar fire the first skill, the left shift key the second.
        ZBattleSkillButton button = battle.Display.Object.AllBelow<ZBattleSkillButton>()[skill];
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
        battle.Game.Wait(0.5);
        Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        battle.Game.Wait(0.5);
        Assert.True(button.fillAmount < 1 && !battle.Scene.IsPause && !battle.Scene.IsFreezed);
        // Counting the sound as well catches a key that fires the skill twice, which the fill
        // alone wouldn't show.
        Assert.Single(HeadlessGame.Sounds, sound => sound.Clip?.Name == "skill-use");

        // Both fills are read half a second after a press. A skill that started anew would show
        // about the same fill again, and only one that went on cooling shows more.
        float cooled = button.fillAmount;
        Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        battle.Game.Wait(0.5);
        Assert.True(button.fillAmount > cooled, "a second press doesn't start it anew");

        // The skill is left to cool completely before the pause, so that a full fill at the end
        // proves the key was ignored and not merely pressed too early.
        battle.Game.Wait(button.duration);
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new(450, 400)));
        battle.Game.Wait(1);
        Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        battle.Game.Wait(0.5);
        Assert.True(button.fillAmount == 1 && battle.Scene.IsPause, "a pause is a pause");
    }

    [Fact]
    public void A_skill_cools_by_the_battles_clock()
    {
        using var battle = new BattleScene(BattleScene.Training);
        ZBattleSkillButton skill = battle.Display.Object.GetBelow<ZBattleSkillButton>()!;
        skill.StartCD(4);
        battle.Game.Wait(2);
        battle.Game.Tap("Pause");
        battle.Game.Wait(5);
        // Two of the four seconds have counted, which gives about 0.5. If the five seconds of
        // pause counted too, the skill would be ready by now.
        Assert.InRange(skill.fillAmount, 0.4f, 0.6f);
        Assert.False(skill.m_Button.Interactable);
        battle.Game.Tap("Resume");
        // With the two seconds from before the pause this makes 4.2, just past the four that the
        // skill needs.
        battle.Game.Wait(2.2);
        Assert.True(skill.fillAmount == 1 && skill.m_Button.Interactable);
    }

    [Fact]
    public void A_boss_brings_its_music_and_takes_it_along()
    {
        using var battle = new BattleScene(BattleScene.Training);
        string before = AudioManager.CurrentBGM;
        battle.Game.Do(battle.Display.OnWillBossFight);
        battle.Game.Wait(1);
        battle.Game.Do(() => battle.Display.ShowBossUIEffect(true));
        // Kept now, because the boss's defeat changes the current track before the three names are
        // compared.
        string during = AudioManager.CurrentBGM;
        battle.Game.Do(battle.Display.OnBossDefeat);
        battle.Game.Do(battle.Display.OnBossDefeat); // every hit on the wreck tells it again
        Assert.Equal(("battle", "boss", "battle"), (before, during, AudioManager.CurrentBGM));
        // The volume belongs to a sound group that outlives the display, so the display has to
        // leave it at 1 when it is destroyed.
        battle.Game.Do(battle.Display.Object.DestroyNow);
        Assert.Equal(1, SoundGroup.Music.Volume); // in the lobby no shots drown it
        Assert.Empty(battle.Game.Errors);
    }

    /// <summary>By a missile that was on its way, for example.</summary>
    [Fact]
    public void A_boss_who_falls_after_the_player_brings_no_music_back()
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.Do(battle.Display.OnWillBossFight);
        battle.Game.Wait(1);
        battle.Game.Do(() => battle.Display.ShowBossUIEffect(true));
        // The player's defeat comes before the boss's here. The boss's fall must then not switch
        // to the battle's track, so the current name stays as it was.
        battle.Game.Do(battle.Display.ShowDefeat);
        battle.Game.Wait(2);
        battle.Game.Do(battle.Display.OnBossDefeat);
        Assert.Equal("boss", AudioManager.CurrentBGM); // it has faded out
    }

    /// <summary>From the fourth boss on the endless run has two at once.</summary>
    [Fact]
    public void Bar_and_music_stay_until_the_last_boss_has_fallen()
    {
        using var battle = new BattleScene(EndlessRun, freeContinue: true);
        ZBattleHPLink bar = battle.Display.Object.AllBelow<ZBattleHPLink>(includeInactive: true)
            .Single(link => link.m_Type == ZBattleHPLinkType.Boss);
        // A clone, because the design's row is shared, and turning it into a boss would change it
        // for other battles too.
        Design.Unit unit = ZentorDocument.Instance!.Units[Midge].Clone();
        unit.UnitType = Design.UnitType.Boss;
        unit.HP = 1_000_000; // only the test brings it down
        string before = AudioManager.CurrentBGM;

        ZEntity first = Announce(), second = Announce();
        battle.Game.Wait(1);
        // The boss announced last falls first, so the bar must return to the one that is left, and
        // its music goes on.
        Fall(second);
        Assert.Equal((first, "boss"), (bar.m_Target, AudioManager.CurrentBGM));

        // The first boss is still alive when the player falls and continues, so bar and music must
        // both be there afterwards. The press after ContinueBtn takes up the steering again.
        battle.Lose();
        battle.Game.Wait(3);
        battle.Game.Tap("ContinueBtn");
        Input.Post(new InputEvent(InputKind.PointerDown, 0, _sea));
        battle.Game.Wait(1);
        Assert.Equal((first, "boss"), (bar.m_Target, AudioManager.CurrentBGM));

        ZEntity third = Announce();
        // The third boss was announced only 0.1 seconds before. It must count already, or the
        // battle's music would come back between the two.
        Fall(first); // while the next one is still arriving
        Assert.Equal("boss", AudioManager.CurrentBGM);
        battle.Game.Wait(1);
        ZEntity fourth = Announce();
        battle.Game.Wait(1);
        // Two bosses are alive, and the bar belongs to the one announced last.
        Assert.Equal((fourth, "boss"), (bar.m_Target, AudioManager.CurrentBGM));
        // Both fall in one call, without a frame between them. Only now may the earlier track
        // return.
        Fall(third, fourth);
        Assert.Equal(before, AudioManager.CurrentBGM);
        Assert.Empty(battle.Game.Errors);

        ZEntity Announce()
        {
            ZEntity boss = battle.Game.Start(() => battle.World.NewEntity(unit, new ZUnitLevel(ZLevel.One, default),
                ZTransformData.Top(new FVector2(0, 12)), Fixed.Half, null, 0));
            battle.Game.Wait(0.1);
            return boss;
        }

        void Fall(params ReadOnlySpan<ZEntity> fallen)
        {
            foreach (ZEntity boss in fallen)
            {
                // The boss is dead before the hit is reported, so whoever handles the hit finds it
                // already fallen.
                boss.Death();
                battle.World.OnEntityGotDamage(boss, new ZDamage(1L, 0), boss);
            }

            battle.Game.Wait(0.1);
        }
    }

    /// <summary>The camera comes closer in a rush. No more than the tip of the tail may leave the picture.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_flies_at_the_lower_edge_stays_in_the_picture(bool rush)
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Scene.CameraBehaviour.Evaluate(rush, 0.5f);
        // The lower limit of flight less the aircraft's reach gives the end of its tail. On a
        // screen 1000 high it may lie at most 10 below the picture.
        float tail = (float)battle.World.MoveEdges.Min.y - ((ZEntityBehaviour)battle.Scene.MainEntity!.Behaviour!).Reach.Y;
        Assert.InRange(battle.Scene.MainCamera.ToScreen(new Vector3(0, 0, tail)).Y, -0.01f * Screen.Height, Screen.Height / 2);
    }

    [Theory]
    [InlineData(BattleScene.First)]
    [InlineData(Race)]
    public void Nothing_lies_over_the_players_aircraft_wherever_it_flies(long stage)
    {
        // The list of rivals has to be in the game data before the battle is built, so it is set
        // in the before callback.
        using var battle = new BattleScene(stage, before: () => GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO,
            new List<SPVPGameData>(Enumerable.Range(1, 7).Select(i => new SPVPGameData(i, "Rival", 0, 0, "")))));
        Vector2 min = battle.World.MoveEdges.Min, size = (Vector2)battle.World.MoveEdges.Max - min;
        HashSet<string> covers = [];
        // The 63 places form a grid of 7 columns and 9 rows over the whole area of flight. For i =
        // 10 the column is 3 and the row 1, so the aircraft goes to 3/6 of the width and 1/8 of
        // the height.
        for (int i = 0; i < 63; i++)
        {
            battle.Scene.MainEntity!.Attributes!.HP.Value = 1000L; // it flies into every shot
            battle.World.UserControl.MoveTo = (FVector2)(min + size * new Vector2(i % 7 / 6f, i / 7 / 8f));
            // Gives the aircraft time to arrive and whatever fades above it time to do so.
            battle.Game.Wait(0.6);
            Vector2 at = battle.Scene.MainCamera.ToScreen(((ZEntityBehaviour)battle.Scene.MainEntity!.Behaviour!).Transform.Position);
            // Only active graphics that lie over the aircraft's own point and are more than 0.4
            // opaque count. Their paths are gathered in a set, so a failure names each one once,
            // however many places it covers.
            covers.UnionWith(battle.Display.Object.AllBelow<UIGraphic>()
                .Where(graphic => graphic.Object.ActiveInHierarchy && graphic.IsHit(at) && Opacity(graphic) > 0.4f)
                .Select(graphic => graphic.Object.Path));
        }

        Assert.Empty(covers);

        static float Opacity(UIGraphic graphic)
        {
            // Multiplies the graphic's alpha by that of each canvas group from its own object up
            // to the root. An alpha of 0.8 in a group of 0.5 gives 0.4, which is still let
            // through.
            float opacity = graphic.Alpha;
            for (SceneObject? above = graphic.Object; above != null; above = above.Parent)
                opacity *= above.Get<CanvasGroup>()?.Alpha ?? 1;
            return opacity;
        }
    }

    [Fact]
    public void The_mouses_arrow_is_gone_only_while_it_steers()
    {
        using var battle = new BattleScene(BattleScene.Training);
        Assert.False(Pointers.IsHidden);
        Assert.True(After(new InputEvent(InputKind.PointerDown, 0, _sea)));
        Assert.False(After(new InputEvent(InputKind.PointerMove, 0, new Vector2(-200, 400)))); // beside the battle, in a wide window
        Assert.True(After(new InputEvent(InputKind.PointerMove, 0, _sea)));
        Assert.False(After(new InputEvent(InputKind.KeyDown, Key: Key.Escape))); // the button is still held
        Assert.True(After(new InputEvent(InputKind.KeyDown, Key: Key.Escape)));
        // The button is down and the arrow hidden at this point, so losing must bring the arrow
        // back without the button being lifted.
        battle.Lose();
        Assert.False(Pointers.IsHidden);

        bool After(InputEvent what)
        {
            Input.Post(what);
            battle.Game.Wait(0.5);
            return Pointers.IsHidden;
        }
    }

    /// <summary>The counters fade while a ship is below them, but not while one passes beside them.</summary>
    [Fact]
    public void A_ship_reaches_far_ahead_but_not_to_the_side()
    {
        using var game = new HeadlessGame();
        var ship = Assets.Find<Template>("zentor/prefabs/keelhaul")!.Instantiate<ZEntityBehaviour>();
        Vector2 ahead = ship.Reach;
        // After a quarter turn about the upright axis, length and width change places: a reach of
        // (1, 4) would become about (4, 1). Reach therefore has to follow the rotation.
        ship.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        Vector2 aside = ship.Reach;
        Assert.True(ahead.Y > ahead.X * 2 && aside.X > aside.Y * 2, $"{ahead}, {aside}");
    }

    /// <summary>
    /// Minutes are not carried over into hours, so 3600 seconds read 60:00. Both parts have at
    /// least two digits, so 75 seconds read 01:15.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00")]
    [InlineData(75, "01:15")]
    [InlineData(3600, "60:00")]
    public void Time_is_told_in_minutes_and_seconds(int seconds, string text) => Assert.Equal(text, ZBattleTimeBehaviour.ToString(seconds));
}
