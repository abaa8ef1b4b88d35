/*
 * Puts a timed question to a running battle and checks what input does to it. Ask starts a battle,
 * holds the pointer down to steer and calls AskNow, which schedules an Asking task so that the
 * world asks from within its own step. The tests then post input, let time pass and read the
 * outcome from the score, the buffs and the freeze. All moments are seconds after Ask has
 * returned. The last theory is different: there a film in the scene asks, and the battle doesn't
 * stop.
 */
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Tests.BattleView;

/// <summary>The battle asks for a tap at the right time, and stands still until it has its answer.</summary>
public sealed class QuestionTests
{
    /// <summary>
    /// The saved value that tells whether the question has been explained before. Ask sets it
    /// either way, and the first question must leave "told" behind.
    /// </summary>
    private const string Told = GuideKeySetting.kPrefix + "Password";

    [Theory]
    [InlineData(InputKind.KeyDown, 2.85, true, 251)] // the seal is in the ring
    [InlineData(InputKind.PointerDown, 2.85, true, 251)]
    [InlineData(InputKind.PointerUp, 2.85, false, 252)] // lifting the finger that steered is no tap
    [InlineData(InputKind.KeyDown, 2.4, false, 252)] // too early
    [InlineData(InputKind.KeyDown, null, false, 252)] // never
    public void The_tap_decides_what_happens_next(InputKind what, double? tapAfter, bool hit, int buff)
    {
        using BattleScene battle = Ask(isFirst: false);
        ZEntity asking = battle.Scene.MainEntity!;
        // The logical frame stands still while the battle waits for an answer, although the game
        // itself is stepped on; the comparison after the first Watch rests on that.
        int frame = battle.World.Timer.CurLogicalFrame;
        bool sawMiss = false;
        // Without a tap the wait is 4 seconds, longer than in any other case.
        Watch(tapAfter ?? 4);
        Assert.Equal(frame, battle.World.Timer.CurLogicalFrame);
        if (tapAfter != null)
            Input.Post(new InputEvent(what, 0, new(450, 400), Key: Key.Space));
        Watch(3);
        // A new press after the release sets the battle going again, which the check of the frame
        // number needs. The short wait keeps the two events apart.
        if (what != InputKind.KeyDown) // after the finger was lifted, the battle is paused
        {
            Input.Post(new InputEvent(InputKind.PointerUp, 0, new(450, 400)));
            battle.Game.Wait(0.1);
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
            battle.Game.Wait(0.5);
        }

        Assert.True(battle.World.Timer.CurLogicalFrame > frame && !battle.Scene.IsFreezed && battle.Scene.MainCamera.Enabled);
        Assert.Equal(hit ? 1 : 0, battle.World.CalcuateScore!.QTESucceedTimes);
        Assert.Contains(asking.Buffs!, one => one.ID == buff);
        Assert.Equal(!hit, sawMiss);
        Assert.Empty(battle.Game.Errors);

        // Steps one picture at a time, 60 to the second, so 4 seconds are 240 steps. The sign for
        // a miss may be gone by the end of a wait, so sawMiss is set as soon as it shows and then
        // stays set.
        void Watch(double seconds)
        {
            for (int i = 0; i < seconds * 60; i++)
            {
                battle.Game.Step();
                sawMiss |= battle.Display.Object.AllBelow<CanvasGroup>().Exists(group => group is { Object.Name: "Wrong", Alpha: > 0.5f });
            }
        }
    }

    /// <summary>Who clicks to skip the film, or presses Space for the equipment, neither answers nor fires.</summary>
    [Fact]
    public void Nothing_that_the_player_does_before_the_seal_is_seen_counts()
    {
        using BattleScene battle = Ask(isFirst: false);
        ZEntity leader = battle.Scene.MainEntity!;
        // Kept to show that the pointer moves posted below don't steer the aircraft while the
        // battle stands still.
        FVector2 goal = battle.World.UserControl.MoveTo;
        // Eight rounds of 0.2 seconds make 1.6. With the 1.25 below, the real tap comes at 2.85,
        // the moment that counts as a hit in the theory above.
        for (int i = 0; i < 8; i++)
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new(450 + 40 * i, 500)));
            foreach (Key key in (Key[])[Key.Space, Key.RightButton, Key.LeftShift])
                Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
            battle.Game.Wait(0.1);
            Input.Post(new InputEvent(InputKind.PointerUp, 0, new(450, 400)));
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
            battle.Game.Wait(0.1);
        }

        Assert.False(QTEAction.Current!.Activated);
        battle.Game.Wait(1.25); // the seal is in the ring
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new(450, 400)));
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400))); // and stays down: the way goes on
        battle.Game.Wait(1.2);
        Assert.Equal(1, battle.World.CalcuateScore!.QTESucceedTimes);
        Assert.True(battle.Scene is { IsPause: false, IsFreezed: false, MoveBehaviour.HaveControl: true });
        Assert.Equal((leader, goal), (battle.Scene.MainEntity, battle.World.UserControl.MoveTo));
        // Buttons that are still full show that none of the keys pressed meanwhile has set off a
        // skill.
        Assert.All(battle.Display.Object.AllBelow<ZBattleSkillButton>(), button => Assert.Equal(1, button.fillAmount));
    }

    [Fact]
    public void The_first_question_waits_with_the_seal_in_the_ring()
    {
        using BattleScene battle = Ask(isFirst: true);
        // The thirteenth round taps at 12 * 0.2 = 2.4 seconds, which is a miss for any later
        // question. The first one must ignore it and still accept the tap that follows.
        for (int i = 0; i < 13; i++)
        {
            Input.Post(new InputEvent(InputKind.PointerUp, 0, new(450, 400)));
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Space));
            battle.Game.Wait(0.2);
        }

        // Far longer than an ordinary question lasts, to show that this one doesn't run out.
        battle.Game.Wait(30);
        Assert.True(battle.Scene.IsFreezed && battle.Game.Shows("Now!"));
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Space));
        battle.Game.Wait(2);
        Assert.Equal((1, false), (battle.World.CalcuateScore!.QTESucceedTimes, battle.Game.Shows("Now!")));
        Assert.Equal("told", SaveManager.GetString(Told));
        Assert.Empty(battle.Game.Errors);
    }

    /// <summary>A missile that was on its way can still bring the boss to it.</summary>
    [Fact]
    public void Who_was_shot_down_is_asked_nothing()
    {
        using var battle = new BattleScene(20000105);
        // The loss has to come first: the question still reaches the world, but must not freeze
        // it.
        battle.Lose();
        AskNow(battle);
        Assert.False(battle.Scene.IsFreezed);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_film_in_the_scene_asks_while_the_battle_goes_on(bool taps)
    {
        using var battle = new BattleScene(BattleScene.Training);
        QTEBehaviour film = new Template("film", """
            <QTEBehaviour space="world"><TimelineDirector set="Director" space="world" asset="cinema/seal"/><ActTiming Timing="0.2" Action="battle/Password"/></QTEBehaviour>
            """).Instantiate<QTEBehaviour>(battle.Scene.Object);
        film.Assign(battle.Scene, null);
        int frame = battle.World.Timer.CurLogicalFrame;
        battle.Game.Do(() => Assert.True(battle.Scene.ActionManager.TryStartAction(film)));
        battle.Game.Wait(0.5);
        // The film asks 0.2 seconds after its start, so the question is there by now.
        var asked = (QTETimelineScopedAction)battle.Scene.UIRect.Object.GetBelow<QTEAction>()!;
        // Set by hand, so that the answer doesn't depend on reaching the right moment of the film.
        asked.IsScoped = true;
        if (taps)
            battle.Game.Do(asked.OnComplete);
        battle.Game.Wait(0.5);
        Assert.Equal(taps, film.Result.isActivated);
        // The answer doesn't cut the film short, and the world's frames go on, unlike with a
        // question that the world itself asks.
        Assert.True(film.ActionOccupied && battle.World.Timer.CurLogicalFrame > frame);

        battle.Game.Wait(2);
        // Once the film is over, its result must remain while the question's object is gone.
        Assert.False(film.ActionOccupied || film.Result.isActivated != taps || asked.Exists());
        Assert.Empty(battle.Game.Errors);
    }

    /// <summary>A battle that has just asked while the player steers.</summary>
    private static BattleScene Ask(bool isFirst)
    {
        // Guide manager and saved value are set in the callback, so that they are in place before
        // the battle comes up.
        var battle = new BattleScene(20000105, before: () =>
        {
            SceneObject.Create("Guides").Add<GuideManager>();
            SaveManager.SetString(Told, isFirst ? "" : "told");
        });
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
        battle.Game.Wait(0.5);
        AskNow(battle);
        return battle;
    }

    private static void AskNow(BattleScene battle)
    {
        ZEntity asking = battle.Scene.MainEntity!;
        battle.World.Scheduler.Add(new Asking { Question = new ZQuestion(ZentorDocument.Instance!.Effects[1901].QTE, asking, asking) });
        // Gives the scheduler time to run the task; until then nothing has been asked.
        battle.Game.Wait(0.1);
    }

    /// <summary>Within a frame, as a boss does it.</summary>
    private sealed class Asking : ZTask
    {
        public required ZQuestion Question;

        public override void Execute(ZWorld world) => world.Ask(Question);
    }
}
