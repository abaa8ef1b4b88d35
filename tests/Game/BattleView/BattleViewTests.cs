/*
 * Checks that the battle as it is seen and steered agrees with the battle as it is calculated.
 * Some tests compare the frame hashes of a flight with those of the same flight run without a
 * picture, or replay its recording; others post pointer events or place entities in the world and
 * compare them with their ZEntityBehaviour pictures. Stage, seed and inputs determine a flight, so
 * a comparison needs the same ones on both sides. Tests that need the flight from its very first
 * frame pass settled: false, while the rest start four seconds in.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Tests.BattleView;

public sealed class BattleViewTests
{
    private const long Training = 20000000;
    private const long GunsAshore = 20000102;
    /// <summary>
    /// Its ground closes with LastPieces once the whole mileage is flown, and it has shots that
    /// stop in the air for a while.
    /// </summary>
    private const long ShipAtTheEnd = 20000103;
    private const long SearchLights = 20030102;
    private const long Endless = 20100001; // over three kinds of ground
    private const long PannierOnHard = 70000156; // its Midges don't fall with it

    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(1 / 9.0)]  // more than three frames of the battle in a picture
    [InlineData(1 / 250.0)]
    public void The_picture_changes_nothing(double pace)
    {
        using var battle = new BattleScene(GunsAshore, seed: 7, settled: false);
        // Counts frames of the battle, not pictures, so each pace covers the same stretch. A slow
        // pace can overshoot 640, which is why the second run goes by the actual count.
        while (battle.Scene.Flight.Hashes.Count < 640)
            battle.Game.Step(pace);

        using var alone = new BattleRunner(GunsAshore, 7);
        alone.Run(battle.Scene.Flight.Hashes.Count);
        // Gives the first frame whose hashes differ, or -1 if none does. A failure thus names the
        // frame where the two flights part, and later differences merely follow from it.
        int difference = Enumerable.Range(0, alone.Hashes.Count)
            .FirstOrDefault(frame => alone.Hashes[frame] != battle.Scene.Flight.Hashes[frame], -1);
        Assert.Equal(-1, difference);
        Assert.Empty(battle.Game.Errors);
    }

    /// <summary>Flown by hand, with a finger that comes and goes, and then again without a picture.</summary>
    [Fact]
    public void What_the_player_is_told_changes_nothing_of_the_first_flight()
    {
        // The guide is created in before, which the constructor calls ahead of all else, so that
        // it exists when the battle begins.
        using var battle = new BattleScene(Training, settled: false, before: () => SceneObject.Create("MASTER").Add<GuideManager>());
        // The chat has to be seen open before waiting for its end; the second wait alone would
        // return at once, before the prologue had begun.
        battle.Game.Run(() => Wait.Until(() => UIChat.Instance!.Object.ActiveSelf));
        battle.Game.Run(() => Wait.While(() => UIChat.Instance!.Object.ActiveSelf)); // the prologue
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 500)));
        bool held = false;
        // Goes by calculated frames, so time in which an explanation holds the battle up doesn't
        // shorten the flight.
        while (battle.Scene.Flight.Hashes.Count < 56 * FixedTime.FramesPerSecond)
        {
            battle.Game.Step();
            // The explanation comes and goes between steps, so it is looked for after each one and
            // remembered. Without it the comparison below would prove nothing about explanations.
            held |= battle.Scene.ActionManager.ActionOccupiedProvider is ZDialogueActionProvider { ActionOccupied: true };
        }

        Assert.True(held, "nobody explained the skill");
        // Flies the recorded inputs again; here 0 means that no difference was found, unlike the
        // -1 of the test above. Stage and seed must be those the scene was built with, and 1 is
        // the default seed of BattleScene.
        Assert.Equal(0, BattleRecording.Of(battle.Scene.Flight, Training, 1, ZentorDocument.Instance!).FirstDifference());
        Assert.Empty(battle.Game.Errors);
    }

    [Fact]
    public void What_the_player_does_can_be_flown_again()
    {
        using var battle = new BattleScene(BattleScene.First, settled: false);
        for (int i = 0; i < 900; i++)
        {
            // The finger wanders between 150 and 750 across and between 300 and 700 the other way.
            // The two periods differ, so the path doesn't soon repeat.
            var finger = new Vector2(450 + 300 * MathF.Sin(i / 40f), 500 + 200 * MathF.Sin(i / 23f));
            // A long drag, then a short tap: the next pilot takes over.
            InputKind kind = (i % 120) switch
            {
                0 or 108 => InputKind.PointerDown,
                < 100 => InputKind.PointerMove,
                100 or 110 => InputKind.PointerUp,
                _ => InputKind.Scroll,
            };
            if (kind != InputKind.Scroll)
                Input.Post(new InputEvent(kind, 0, finger));
            // Steps of 0.013 to 0.025 s in a cycle of seven, so pictures and frames of the battle
            // keep shifting against each other.
            battle.Game.Step(0.013 + i % 7 * 0.002);
        }

        BattleLog flown = battle.Scene.Flight;
        // Makes sure that the drags arrived as real movement; a flight without any input would be
        // repeated exactly as well.
        Assert.True(flown.Inputs.Max(input => (float)input.Place.x) - flown.Inputs.Min(input => (float)input.Place.x) > 3,
            "the finger didn't move the aircraft");
        BattleRecording recording = BattleRecording.Of(flown, BattleScene.First, 1, ZentorDocument.Instance!);
        Assert.Contains(ZCalls.NextPilot, recording.Calls.Values);
        Assert.Equal(0, recording.FirstDifference());
    }

    [Fact]
    public void Who_goes_before_the_entrance_is_over_takes_the_picture_along()
    {
        using var battle = new BattleScene(Training);
        // Takes an asset the scene has already loaded, so that the entity gets its picture at
        // once.
        var late = new ZEntity { Asset = battle.Scene.Assets.EntityAssets.Keys.First(), Transform = new ZTransform() };
        // The entity joins only when the timer is 5 further on, but its picture appears right away
        // for the entrance. In between it is known to the scene's WillJoinEntities.
        battle.Game.Do(() => battle.World.JoinEntityDelayedWithPerformance(late, battle.World.Timer.Now + 5, ZEntityEventKind.WillJoin));
        var visual = (ZEntityBehaviour)late.Behaviour!;
        battle.Game.Wait(0.2);
        Assert.True(visual.Object.ActiveInHierarchy);

        battle.Game.Do(() => battle.World.DisposeEntity(late, ignoreEvent: true));
        battle.Game.Wait(0.2);
        // The picture may be destroyed or merely switched off to be used again. IsAlive is asked
        // first, so that a destroyed object isn't looked at further.
        Assert.False(visual.IsAlive && visual.Object.ActiveInHierarchy);
        Assert.Empty(battle.Scene.WillJoinEntities);
    }

    [Fact]
    public void The_aircraft_makes_the_fingers_way()
    {
        using var battle = new BattleScene(Training, settled: false);
        battle.Game.Step(0.05);
        FVector2 start = battle.Scene.World!.UserControl.MoveTo;
        Camera camera = battle.Scene.MainCamera;
        var from = new Vector2(300, 700);
        // The rays through both screen points meet the ground at a and b, so b - a is the way the
        // finger makes in the world. The aircraft's target has to move by just that, wherever the
        // finger was put down.
        Vector3 a = camera.RayThrough(from).AtHeight(0), b = camera.RayThrough(from + new Vector2(120, 60)).AtHeight(0);

        Input.Post(new InputEvent(InputKind.PointerDown, 0, from));
        Input.Post(new InputEvent(InputKind.PointerDown, 1, new Vector2(600, 300))); // a second finger doesn't steer
        Input.Post(new InputEvent(InputKind.PointerMove, 1, new Vector2(700, 900)));
        Input.Post(new InputEvent(InputKind.PointerMove, 0, from + new Vector2(3, 1))); // also the slightest movement counts
        Input.Post(new InputEvent(InputKind.PointerMove, 0, from + new Vector2(120, 60)));
        // A step without time handles the input but lets no battle time pass, so MoveTo shows the
        // finger's way alone.
        battle.Game.Step(0.0);

        Vector2 way = battle.Scene.World.UserControl.MoveTo - start;
        // The battle is calculated in a plane: its second coordinate is the Z of the picture.
        Assert.Equal(b.X - a.X, way.X, 0.01f);
        Assert.Equal(b.Z - a.Z, way.Y, 0.01f);

        for (int i = 0; i < 20; i++)
            battle.Game.Step(1 / 60.0);
        Vector2 left = battle.Scene.World.UserControl.MoveTo - battle.Scene.MainEntity!.Transform!.worldPosition;
        Assert.True(left.Length() < 0.05f, $"after a third of a second the aircraft is still {left.Length()} away");
    }

    [Theory]
    [InlineData(GunsAshore)]
    [InlineData(Endless)]
    [InlineData(ShipAtTheEnd)]
    public void The_ground_has_no_gap_and_never_jumps(long stage)
    {
        using var battle = new BattleScene(stage, settled: false);
        ZTileMapManagement ground = battle.Scene.TileMapManager;
        var before = new Dictionary<SceneObject, float>();
        for (int i = 0; i < 1800; i++)
        {
            // Uneven pictures, a hitch now and then, and a pause.
            double passed = i % 300 == 299 ? 2 : 0.01 + i % 5 * 0.006;
            // Freezes at picture 200 of each 500 and lets go 60 pictures later; the ground is
            // checked in the frozen pictures too.
            if (i % 500 == 200)
                battle.Scene.Freeze(false);
            if (i % 500 == 260)
                battle.Scene.Unfreeze();
            // Adding the whole mileage at once takes the stage to its end, so that the change to
            // the last pieces falls into the remaining pictures.
            if (i == 600 && stage == ShipAtTheEnd)
                battle.World.Mileage._IncreasedMileage += battle.World.Stage!.TotalMileage;
            battle.Game.Step(passed);

            var laid = new Dictionary<SceneObject, float>();
            // Gathers the visible pieces of all laid maps, whichever of the three lists they come
            // from, since gaps can also open where one map follows another.
            foreach (SceneObject piece in ground.JoinedList.Where(map => map.IsLaid)
                .SelectMany(map => map.Pieces.Concat(map.QuietPieces).Concat(map.LastPieces)).Where(piece => piece.ActiveInHierarchy))
            {
                laid[piece] = ground.Transform.ToLocal(piece.Transform.Position).Z;
            }

            float[] starts = [.. laid.Values.Order()];
            // A piece is 48 long and is placed by its start. The first must begin at or behind the
            // near edge and the last must end at 13.2 or beyond.
            Assert.True(starts[0] <= -ZTileMapBehaviour.Behind && starts[^1] + 48 >= 13.2f,
                $"picture {i}: ground from {starts[0]} to {starts[^1] + 48}");
            // Each piece starts where the one before it ends: after a start of -30 the next must
            // lie at 18. More would be a gap, less an overlap.
            for (int next = 1; next < starts.Length; next++)
                Assert.Equal(starts[next - 1] + 48, starts[next], 0.01f);

            // The ground may come nearer by at most 6 units a second, plus 0.01 for rounding. A
            // hitch of 2 s counts only as c_MaxDeltaPerFrame, so even then the ground must not
            // leap.
            float most = 6 * Math.Min((float)passed, ZWorldTimeManager.c_MaxDeltaPerFrame) + 0.01f;
            foreach ((SceneObject piece, float at) in laid)
            {
                // A way of 90 units or more only means that the piece was laid in front again.
                if (before.TryGetValue(piece, out float was) && was - at is var way && MathF.Abs(way) < 90)
                    Assert.True(way >= -0.01f && way <= most, $"picture {i}: the ground moved by {way} in {passed} s");
            }

            before = laid;
        }

        // Checked in both directions: the stage with the ship must have ended on its last pieces
        // only, and the others must not have got there.
        Assert.Equal(stage == ShipAtTheEnd, before.Keys.All(piece => ground.ActiveMap!.LastPieces.Contains(piece)));
    }

    [Fact]
    public void A_tap_hands_over_to_the_next_aircraft_and_only_that_is_seen()
    {
        using var battle = new BattleScene(GunsAshore);
        ZEntity first = battle.Scene.MainEntity!;
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 700)));
        battle.Game.Step();
        // Released after a single step, the press is short enough to be a tap, which calls the
        // next pilot instead of steering.
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(450, 700)));
        battle.Game.Wait(0.1);

        Assert.NotSame(first, battle.Scene.MainEntity);
        // Assert.Single fails if no member or more than one is visible, and returns the one that
        // is, to be compared with the leader.
        ZEntity seen = Assert.Single(battle.World.MainTeam!.Wingmans,
            member => ((ZEntityBehaviour)member.Behaviour!).VisualNode!.ActiveInHierarchy);
        Assert.Same(battle.Scene.MainEntity, seen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_holds_the_button_since_the_loading_picture_just_flies(bool stays)
    {
        using var battle = new BattleScene(Training, settled: false, waits: true);
        // Stands for the loading picture: it fills the screen and takes the press, so the battle
        // underneath gets no PointerDown.
        SceneObject picture = SceneObject.CreateUi("Picture");
        picture.Rect.Fill();
        picture.Add<NullGraphic>();
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 700)));
        battle.Game.Step();
        if (stays) // longer than the battle needs to begin
            battle.Game.Wait(4);
        Assert.False(battle.Scene.MoveBehaviour!.HaveControl);
        // With the picture gone no new press is posted. The battle must take up the finger that is
        // already down, start by itself and give it control instead of pausing.
        picture.Destroy();
        battle.Game.Wait(4);
        Assert.True(battle.Scene is { State: ZWorldBehaviourState.Playing, IsPause: false, MoveBehaviour.HaveControl: true });
    }

    [Fact]
    public void The_smoke_behind_a_missile_outlasts_it()
    {
        using var battle = new BattleScene(BattleScene.First);
        Trail? left = null;
        // Looks for a trail whose entity has already been disposed of, which shows that the
        // picture was kept for its smoke.
        battle.Game.Run(() => Wait.Until(() => (left = battle.Scene.Object.AllBelow<Trail>()
            .Find(trail => trail.Object.GetInParents<ZEntityBehaviour>() is { Entity.Disposed: true })) != null));
        // The missile itself must be invisible by then; only its smoke may remain.
        Assert.Equal(0, left!.Get<ModelVisual>()!.Opacity);
    }

    [Fact]
    public void The_battle_waits_while_the_player_is_elsewhere()
    {
        using var battle = new BattleScene(Training);
        battle.Game.Do(() => Device.TellFocus(false));
        battle.Game.Wait(1);
        // Read only after a second, when the pause has taken hold, so that a last frame calculated
        // after the loss of focus doesn't count as a failure.
        int frame = battle.World.Timer.CurLogicalFrame;
        battle.Game.Wait(1);
        Assert.True(battle.Scene.IsPause);
        Assert.Equal(frame, battle.World.Timer.CurLogicalFrame);
    }

    [Fact]
    public void A_search_light_sweeps_evenly()
    {
        using var battle = new BattleScene(SearchLights);
        SearchBeam light = battle.Scene.Object.GetBelow<SearchBeam>()!;
        float last = 0, before = 0;
        for (int i = 0; i < 200; i++)
        {
            battle.Game.Step(1 / 60.0);
            Vector3 ahead = light.Transform.Ahead;
            // The remainder brings the turn into the range from -π to π. Going from 3.1 to -3.1
            // gives -6.2, which becomes about 0.08, the small turn that was really made.
            float angle = MathF.Atan2(ahead.X, ahead.Z), turned = MathF.IEEERemainder(angle - last, MathF.Tau);
            // The first round has no earlier angle and the second no valid earlier turn, so
            // comparing starts with the third. What is limited is the change of the turn from
            // picture to picture, not the turn itself.
            if (i > 1)
                Assert.InRange(turned - before, -0.03f, 0.03f);
            last = angle;
            before = turned;
        }
    }

    [Fact]
    public void Whoever_flies_on_without_its_carrier_is_never_seen_elsewhere()
    {
        using var battle = new BattleScene(BattleScene.First);
        // The model has to be loaded before the entity is made, since the test follows its picture
        // from the first steps on.
        battle.Game.Run(() => battle.Scene.Assets.PreloadEntityAsync("pannier"));
        ZEntity carrier = battle.Game.Start(() => battle.World.NewEntity(ZentorDocument.Instance!.Units[PannierOnHard],
            new ZUnitLevel(ZLevel.One, default), ZTransformData.Top(new FVector2(0, 8)), Fixed.Zero, null, 0));
        battle.Game.Wait(0.1);
        ZEntity carried = carrier.Group!.Carries![0];
        battle.Game.Do(() => battle.World.DisposeEntity(carrier, ignoreEvent: false));
        // Looks at each of the first pictures after the loss, because a leap at the moment of
        // separation would be gone a little later.
        for (int i = 0; i < 6; i++)
        {
            battle.Game.Step();
            Vector3 seen = ((ZEntityBehaviour)carried.Behaviour!).Transform.Position;
            Assert.InRange(Vector2.Distance(carried.Transform!.worldPosition, new Vector2(seen.X, seen.Z)), 0, 0.5f);
        }

        // The link to the carrier has to be cut, or the carried one would still be placed by
        // something that no longer exists.
        Assert.Null(carried.Group!.Carrier);
    }

    [Fact]
    public void Whoever_flies_higher_or_lower_is_seen_where_it_is_hit()
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.Run(() => battle.Scene.Assets.PreloadEntityAsync("pannier"));
        ZEntity carrier = battle.Game.Start(() => battle.World.NewEntity(ZentorDocument.Instance!.Units[PannierOnHard],
            new ZUnitLevel(ZLevel.One, default), ZTransformData.Top(new FVector2(0, 8)), Fixed.Zero, null, 0));
        battle.Game.Wait(0.1);
        // Pictures are drawn ahead of the calculated place by the predicted move. The carrier's
        // lead is used for those it carries as well, as they move with it.
        Vector2 lead = ((ZEntityBehaviour)carrier.Behaviour!).PredictMove * battle.Scene.Lead;
        foreach (ZEntity enemy in carrier.Group!.Carries!.Append(carrier))
        {
            Vector2 place = (Vector2)enemy.Transform!.worldPosition + lead;
            Vector3 seen = ((ZEntityBehaviour)enemy.Behaviour!).Transform.Position;
            Assert.NotEqual(0, seen.Y);
            // The picture floats above or below the plane in which hits are calculated. Seen
            // through the camera, both must fall within 5 units of each other, so the player aims
            // at what is really hit.
            Assert.InRange(Vector2.Distance(battle.Scene.MainCamera.ToScreen(new Vector3(place.X, 0, place.Y)),
                battle.Scene.MainCamera.ToScreen(seen)), 0, 5);
        }
    }

    [Fact]
    public void Support_aircraft_fly_past_whoever_calls_them()
    {
        using var battle = new BattleScene(BattleScene.First);
        // A pilot's skill, not the player's button.
        battle.Game.Do(() => battle.World.TriggerEntitySkill(battle.World.MainTeam!.Leader, battle.World.Config.DispersionSkill));
        Assert.Equal(2, battle.Scene.Supports.Object.AllBelow<ModelVisual>().Count(aircraft => aircraft.Object.ActiveSelf));
    }

    [Fact]
    public void Support_aircraft_wait_for_their_salvos_in_a_pause()
    {
        using var battle = new BattleScene(BattleScene.First);
        battle.Game.Do(() => battle.World.TriggerEntitySkill(battle.World.MainTeam!.Leader, battle.World.Config.DispersionSkill));
        battle.Game.Wait(0.5);
        battle.Game.Tap("Pause");
        // Taken after the tap on Pause, so the minute that follows has to pass without the least
        // movement.
        Transform first = battle.Scene.Supports.Object.AllBelow<ModelVisual>()[0].Transform;
        float place = first.LocalPosition.Z;
        battle.Game.Wait(60);
        Assert.Equal(place, first.LocalPosition.Z);
    }

    [Fact]
    public void A_shot_that_waits_in_the_air_stands_still()
    {
        using var battle = new BattleScene(ShipAtTheEnd);
        ZEntity? shot = null;
        battle.Game.Run(() => Wait.Until(() =>
            (shot = battle.World.Entities.Find(entity => entity.Move?.Buffs.Any(ZEntityBuffs.MoveSpeed) == true)) != null));
        Vector3 place = ((ZEntityBehaviour)shot!.Behaviour!).Transform.Position;
        for (int i = 0; i < 6; i++)
        {
            battle.Game.Step(1 / 60.0);
            // Measured from the first place and not from the previous picture, so a slow drift
            // adds up and is noticed too.
            Assert.InRange(Vector3.Distance(place, ((ZEntityBehaviour)shot.Behaviour!).Transform.Position), 0, 0.04f);
        }
    }

    [Fact]
    public void Shots_and_enemies_are_used_again()
    {
        using var battle = new BattleScene(Training, settled: false);
        for (int i = 0; i < 600; i++)
            battle.Game.Step(1 / 60.0);
        // After ten seconds enough pictures should exist for the rest of the flight. Ten more may
        // change their number by at most 8, which fails if used ones are left lying and new ones
        // made instead.
        int made = Count(battle);
        for (int i = 0; i < 600; i++)
            battle.Game.Step(1 / 60.0);
        Assert.InRange(Count(battle), made - 8, made + 8);

        // Inactive ones are counted too, because a picture waiting to be used again is switched
        // off.
        static int Count(BattleScene battle) => battle.Scene.Object.AllBelow<ZEntityBehaviour>(includeInactive: true).Count;
    }
}
