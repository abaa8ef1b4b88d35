/*
 * Runs animation components in a headless game and checks what they write to sprites, transforms,
 * effects and alpha at chosen moments. A test builds its scene from template text through Make,
 * lets game time pass with _game.Step or _game.Wait, and reads the components back. Later calls
 * such as OnShow or PlayClip go through _game.Do. The expected values follow from the durations
 * and delays in the templates and timelines, so whoever changes one of those must work out the
 * waits beside it again.
 */
using System.Numerics;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class ArtTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for every case, so no scene is carried over from
    /// one case to the next.
    /// </summary>
    private readonly HeadlessGame _game = new();

    /// <summary>
    /// At a rate of 20 a picture lasts 0.05 seconds. The samples fall at 0.01, 0.07, 0.13 and 0.19,
    /// which are frames 0, 1, 2 and 3. With three pictures, frame 3 wraps to the first when looping
    /// and is held at the last otherwise. A negative rate counts down from the first, giving
    /// pictures 0, 2, 1, 0.
    /// </summary>
    [Theory]
    [InlineData("20", "true", "chest check lock chest")]
    [InlineData("-20", "true", "chest lock check chest")]
    [InlineData("20", "false", "chest check lock lock")] // stays on the last
    public void Pictures_follow_one_another(string rate, string loop, string expected)
    {
        SceneObject image = Make($"""<Image><With.ImageAnimation framerate="{rate}" loop="{loop}" frames="kit/icon-chest kit/icon-check kit/icon-lock"/></Image>""");
        // The small head start keeps the samples off the borders between frames, where rounding
        // could pick either neighbour.
        _game.Step(0.01);
        var seen = new List<string>();
        for (int i = 0; i < 4; i++)
        {
            // Cuts a name such as "kit/icon-chest" down to "chest".
            seen.Add(image.Get<UIImage>()!.Sprite!.Name.Split('-')[^1]);
            _game.Step(0.06);
        }

        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void Things_swing_and_turn_by_themselves()
    {
        // Without smoothing the swing is linear. One round of 2 seconds goes up to 10, down
        // through 0 to -10 and back, which is 20 units a second or 5 for each step of a quarter
        // second.
        SceneObject swinging = Make("""<Node space="world"><With.PositionRepeater m_add="0 10 0" m_time="2" m_smooth="false"/></Node>""");
        SceneObject turning = Make("""<Node space="world"><With.RotationAdder m_add="0 90 0"/></Node>""");
        // The angles 90 and -90 about X cancel out, so the inner node's world up has Y = 1 for as
        // long as its Rotate doesn't tilt it.
        SceneObject upright =
            Make("""<Node space="world" angle="90 0 0"><Node space="world" angle="-90 0 0"><With.Rotate/></Node></Node>""")
                .GetBelow<Rotate>()!.Object;
        var heights = new List<int>();
        // Eight steps make 2 seconds: one full swing and, at 90 degrees a second, the half turn of
        // 180 expected below.
        for (int i = 0; i < 8; i++)
        {
            _game.Step(0.25);
            heights.Add((int)MathF.Round(swinging.Transform.LocalPosition.Y));
        }

        Assert.Equal([5, 10, 5, 0, -5, -10, -5, 0], heights);
        Assert.Equal(180, turning.Transform.LocalAngles.Y, 0.1f);
        Assert.Equal(1, upright.Transform.Up.Y, 0.001f); // whatever its parents do
    }

    [Fact]
    public void Effects_grow_and_shrink_with_their_object()
    {
        SceneObject effect = Make("""
            <Node space="world" scale="0.5">
              <With.ParticleSizer/><With.TrailRendererSizer/>
              <Node space="world"><With.Particles startSize="2"/></Node>
              <Node space="world"><With.Trail width="0.3"/></Node>
            </Node>
            """);
        // The scale rises and then falls to show that sizes are worked out from the template's
        // values and not from the last result: a start size of 2 gives 1, 4 and 2, a width of 0.3
        // gives 0.15, 0.6 and 0.3.
        foreach (float scale in (float[])[0.5f, 2, 1])
        {
            effect.Transform.LocalScale = new Vector3(scale);
            _game.Step(2);
            Assert.Equal((2 * scale, 0.3f * scale), (effect.GetBelow<Particles>()!.StartSize, effect.GetBelow<Trail>()!.Width));
        }
    }

    [Fact]
    public void A_modifier_writes_to_its_graphic_only_what_has_changed()
    {
        SceneObject node = Make("""
            <Image tint="#FF0000FF">
              <With.GraphicMaterialModifier m_type="FLOAT"/><With.GraphicMaterialModifier m_type="UV"/><With.ScrollingUVs_Layers uvAnimationRate="0.5 0"/>
            </Image>
            """);
        UIImage image = node.Get<UIImage>()!;
        GraphicMaterialModifier[] modifiers = [.. node.Components.OfType<GraphicMaterialModifier>()];
        // The modifiers run here with none of their values changed, and must leave the template's
        // red tint and the tiling of one alone.
        _game.Step(2);
        Assert.Equal((Colour.Parse("#FF0000"), Vector2.One), (image.Tint, image.Tiling));
        modifiers[0].m_float = 0.5f;
        modifiers[1].m_tiling = new Vector2(2, 1);
        _game.Wait(1);
        Assert.Equal((0.5f, 2f), (image.Tint.A, image.Tiling.X));
        // At 0.5 a second the layer has scrolled by about 0.5. The range allows for the steps
        // taken earlier, and the check also shows that writing a new tiling doesn't put the offset
        // back to zero.
        Assert.InRange(image.TilingOffset.X, 0.4f, 0.6f);
    }

    [Fact]
    public void A_clip_takes_the_place_of_the_one_before_little_by_little()
    {
        SceneObject box = Make("""<Panel><Image name="Box"/></Panel>""");
        // Both timelines hold one constant height, 100 or 0, so the measured height shows directly
        // how far the blend has come.
        var up = new Timeline("up", """<Timeline><Change of="Box" set="y" from="100" to="100" for="2"/></Timeline>""");
        var down = new Timeline("down", """<Timeline><Change of="Box" set="y" from="0" to="0" for="1"/></Timeline>""");
        AnimationClipPlayer player = _game.Start(() => AnimationClipPlayer.PlayClip(box, up, 0.5f, 0));
        Assert.Equal(100, Height()); // no earlier clip to blend with
        _game.Do(() => player.PlayClip(down, 0.5f, 0));
        // Half of the 0.5 second transition has passed, so the height should be near 50.
        _game.Wait(0.25);
        Assert.InRange(Height(), 35, 65);
        _game.Wait(0.3);
        Assert.Equal(0, Height());
        // At 0.55 seconds the transition is over, but "up" lasts 2 seconds and keeps the player
        // busy. The next wait brings the time to 2.05.
        Assert.True(player.isAnimating);
        _game.Wait(1.5); // a blend lasts as long as the longer timeline
        Assert.False(player.isAnimating);

        // At 0.1 seconds this timeline is much shorter than its 0.5 second transition, and "down"
        // has already run out.
        var blink = new Timeline("blink", """<Timeline><Change of="Box" set="y" from="100" to="100" for="0.1"/></Timeline>""");
        _game.Do(() => player.PlayClip(blink, 0.5f, 0));
        _game.Wait(0.6);
        Assert.Equal(100, Height()); // a transition goes on to its end, even if both timelines are over before

        float Height() => box.Find("Box")!.Rect.AnchoredPosition.Y;
    }

    [Fact]
    public void Named_timelines_bring_things_in_one_after_the_other_and_run_backwards()
    {
        // "box-show" takes 0.2 seconds.
        const string Box =
            """<With.NamedTimelines><_clips name="Enter" clip="timelines/box-show"/></With.NamedTimelines><Image name="Box"/>""";
        // Makes the test assembly's components known, so that the template can use GestureListener
        // as an element.
        ComponentTypes.Add(typeof(GestureListener).Assembly);
        // First runs from 0 to 0.2 seconds and Second, delayed, from 0.1 to 0.3. At 0.25 the one
        // is finished and the other under way, so nothing may be told yet; at 0.4 both are
        // finished.
        SceneObject window = Make($"""
            <GestureListener>
              <With.AnimationEffect _onShowFinished="Tell(shown)" _onHideFinished="Tell(hidden)"><_animations animation="#First"/><_animations animation="#Second" delay="0.1"/></With.AnimationEffect>
              <Panel name="First">{Box}</Panel>
              <Panel name="Second"><With.AnimationReversePlay m_clipName="Enter"/>{Box}</Panel>
            </GestureListener>
            """);
        List<string> told = window.Get<GestureListener>()!.Told;
        AnimationEffect effect = window.Get<AnimationEffect>()!;
        _game.Step(2);
        Assert.Equal((0, 0), Seen());
        _game.Do(effect.OnShow);
        _game.Wait(0.25);
        Assert.True(Seen() is (1, > 0) && told.Count == 0);
        _game.Wait(0.15);
        Assert.Equal((1, 1), Seen());
        _game.Do(effect.OnShow); // once is enough
        _game.Do(effect.OnHide);
        _game.Wait(0.5);
        // Half a second is enough for another full run, yet neither the repeated OnShow nor OnHide
        // has added a word.
        Assert.Equal(["shown"], told);

        // Setting m_play runs "Enter" from its end: after 0.1 of its 0.2 seconds Second is still
        // partly visible, after 0.3 it is gone. First has no reverse player and stays at 1.
        window.GetBelow<AnimationReversePlay>()!.m_play = true;
        _game.Wait(0.1);
        Assert.True(Seen() is (1, > 0)); // its first half, backwards
        _game.Wait(0.2);
        Assert.Equal((1, 0), Seen());

        (float, float) Seen() => (Alpha("First"), Alpha("Second"));
        float Alpha(string name) => window.Find(name)!.Get<CanvasGroup>()!.Alpha;
    }

    [Fact]
    public void An_effect_passes_over_what_is_hidden()
    {
        const string Box =
            """<With.NamedTimelines><_clips name="Enter" clip="timelines/box-show"/></With.NamedTimelines><Image name="Box"/>""";
        SceneObject window = Make($"""
            <Panel>
              <With.AnimationEffect><_animations animation="#Hidden" delay="5"/><_animations animation="#Shown"/></With.AnimationEffect>
              <Panel name="Hidden" active="false">{Box}</Panel>
              <Panel name="Shown">{Box}</Panel>
            </Panel>
            """);
        _game.Step(2);
        _game.Do(window.Get<AnimationEffect>()!.OnShow);
        // Long enough for the 0.2 seconds of box-show, but far short of the hidden entry's delay
        // of 5, so the effect can't have waited for that one first.
        _game.Wait(0.4);
        Assert.Equal(1, window.Find("Shown")!.Get<CanvasGroup>()!.Alpha);
    }

    [Theory]
    [InlineData("false", "shown")]
    [InlineData("true", "shown hidden shown")]
    public void An_effect_ends_with_its_last_timeline_and_may_come_back(string replay, string expected)
    {
        ComponentTypes.Add(typeof(GestureListener).Assembly);
        // The template below refers to these two by the last part of their names, "in" and "out".
        _game.Add("timeline/in", """<Timeline><Change set="alpha" from="0" to="1" for="0.3"/></Timeline>""");
        _game.Add("timeline/out", """<Timeline><Change set="alpha" from="1" to="0" for="0.1"/></Timeline>""");
        // A shows from 0 to 0.3 seconds and B from 0.2 to 0.5. So nothing is told at 0.45, and
        // "shown" has been told by 0.6.
        SceneObject page = Make($"""
            <GestureListener>
              <With.TimelineEffect _replay="{replay}" _onShowFinished="Tell(shown)" _onHideFinished="Tell(hidden)">
                <_timelines showAssetName="in" hideAssetName="out" director="#A"/><_timelines showAssetName="in" delay="0.2" director="#B"/>
              </With.TimelineEffect>
              <Panel name="A"><With.TimelineDirector/></Panel><Panel name="B"><With.TimelineDirector/></Panel>
            </GestureListener>
            """);
        (TimelineEffect effect, List<string> told) = (page.Get<TimelineEffect>()!, page.Get<GestureListener>()!.Told);
        _game.Step(2);
        _game.Do(effect.OnShow);
        _game.Wait(0.45);
        Assert.Empty(told); // the second one still runs
        _game.Wait(0.15);
        // With _replay the hiding plays "out" on A, is told, and the next OnShow plays and tells
        // again. Without it neither call tells anything. A ends at alpha 1 both ways.
        _game.Do(effect.OnHide);
        _game.Wait(0.5);
        _game.Do(effect.OnShow);
        _game.Wait(0.6);
        Assert.Equal(expected, string.Join(' ', told));
        Assert.Equal(1, page.Find("A")!.Get<CanvasGroup>()!.Alpha);
    }

    public void Dispose() => _game.Dispose();

    private SceneObject Make(string template) => _game.Start(() => new Template("Art", template).Instantiate());
}
