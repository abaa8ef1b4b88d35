/*
 * Sends buff events to a running training battle and checks what an aircraft then shows: visuals
 * in Buffs and floating words in BuffHints. The constructor starts the battle and empties the main
 * aircraft's buff list. New makes a buff, Give and End change the list and then send the matching
 * event, and Tell passes an event to the scene through Game.Do. List and events are separate
 * inputs, so the order in which a test changes them is part of what it checks.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class BuffViewTests : IDisposable
{
    private const int Power = 12; // a design row whose buffs share one visual

    /// <summary>
    /// xUnit builds a new instance for each test case, so no battle is shared between tests, and
    /// Dispose ends it.
    /// </summary>
    private readonly BattleScene _battle = new(BattleScene.Training);
    private readonly ZEntity _aircraft;
    private readonly ZEntityBehaviour _visual;

    public BuffViewTests()
    {
        _aircraft = _battle.Scene.MainEntity!;
        _visual = (ZEntityBehaviour)_aircraft.Behaviour!;
        // The list may still be null here. Clearing it leaves only the buffs that a test adds
        // itself.
        _aircraft.Buffs ??= [];
        _aircraft.Buffs.Clear();
    }

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void Buffs_of_one_class_share_a_visual_and_it_serves_again()
    {
        ZBuff first = Give(), second = Give();
        BuffBehaviour shown = Assert.Single(_visual.Buffs);
        // The second buff is still in the aircraft's list, so the same visual has to stay.
        End(first);
        Assert.Same(shown, Assert.Single(_visual.Buffs));
        End(second);
        Assert.Empty(_visual.Buffs);
        Assert.True(shown.Object.ActiveInHierarchy); // it dies away
        _battle.Game.Wait(1);
        Assert.False(shown.Object.ActiveInHierarchy);

        // Hidden objects count too, so a visual that is built anew instead of being used again
        // would raise this number.
        int made = Count();
        for (int i = 0; i < 5; i++)
        {
            ZBuff next = Give();
            _battle.Game.Wait(0.1);
            Tell(ZBuffEventArg.Expired(second)); // a late event of an old buff must not remove the next one's visual
            Assert.True(Assert.Single(_visual.Buffs).Object.ActiveInHierarchy);
            End(next);
            _battle.Game.Wait(1);
        }

        Assert.Equal(made, Count());
        Assert.Empty(_battle.Game.Errors);

        int Count() => _battle.Scene.Object.AllBelow<BuffBehaviour>(includeInactive: true).Count;
    }

    [Fact]
    public void A_buff_that_replaces_another_takes_its_visual_over_and_away()
    {
        ZBuff old = Give(), next = New(0);
        _aircraft.Buffs!.Remove(old);
        _aircraft.Buffs.Add(next);
        Tell(ZBuffEventArg.Added(next)); // both events come in one frame, after the old buff has left the list
        Tell(ZBuffEventArg.Expired(old));
        Assert.Single(_visual.Buffs);
        // If the visual were still tied to the old buff, the end of the new one would leave it
        // behind.
        End(next);
        Assert.Empty(_visual.Buffs);
    }

    [Fact]
    public void Hints_of_one_aircraft_are_read_one_after_the_other()
    {
        // Different instance IDs keep the hints apart. The values are 0.125, 0.25 and 0.375, and
        // the first of them is read as 12.5 below.
        for (int i = 1; i <= 3; i++)
            Tell(ZBuffEventArg.Hint(New(i), (Fixed64)(i / 8.0)));
        Tell(ZBuffEventArg.Hint(New(3), Fixed64.One)); // the same buff shows only its latest hint
        var read = new List<string>();
        // At most one hint may be visible after any step. A text is noted only when it differs
        // from the last one, so a hint that stays for many steps counts once. Four hints were
        // sent, but the last replaces the one with ID 3, which leaves three texts.
        for (int i = 0; i < 240; i++)
        {
            string[] seen = [.. _battle.Scene.GeneralRect.Object.AllBelow<BuffHintBehaviour>().Select(hint => hint.m_Text.Text)];
            Assert.InRange(seen.Length, 0, 1);
            if (seen.Length > 0 && (read.Count == 0 || read[^1] != seen[0]))
                read.Add(seen[0]);
            _battle.Game.Step();
        }

        Assert.Equal(3, read.Count);
        Assert.Contains("12.5", read[0], StringComparison.Ordinal);
        Assert.Empty(_visual.BuffHints);
    }

    [Fact]
    public void Drops_picked_up_by_the_dozen_are_told_of_at_once()
    {
        for (int i = 1; i <= 12; i++)
            Tell(ZBuffEventArg.Hint(New(i), Fixed64.One));
        // Twelve hints in 2.5 seconds leave each about 0.2 seconds if they were read in turn.
        _battle.Game.Wait(2.5);
        Assert.Empty(_visual.BuffHints);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Words_over_an_aircraft_at_the_edge_stay_in_the_picture(int side)
    {
        Tell(ZBuffEventArg.Hint(New(1), Fixed64.One));
        // Moving by 50 to either side forces the hint to be held back at the border. The update is
        // called directly, so no frame passes between the move and the check.
        _visual.Transform.Position += new Vector3(side * 50, 0, 0);
        _visual.UpdateBuffHints();
        BuffHintBehaviour hint = Assert.Single(_visual.BuffHints);
        Area picture = _battle.Scene.GeneralRect.Area;
        // The hint's position is checked as the middle of its text: a text 100 wide must keep its
        // middle 50 away from both borders.
        float half = hint.m_Text.Layout.Size.X / 2;
        Assert.InRange(hint.Rect.LocalPosition.X, picture.Min.X + half, picture.Max.X - half);
    }

    [Fact]
    public void A_wingman_who_waits_shows_no_ring_before_the_turn()
    {
        ZEntity waiting = _battle.World.MainTeam!.Wingmans.First(member => member != _aircraft && member.IsInactive);
        var visual = (ZEntityBehaviour)waiting.Behaviour!;
        visual.Buffs.Clear();
        ZBuff buff = New(1);
        // New makes the main aircraft the owner, so this must change before the events go out.
        buff.Owner = waiting;
        Tell(ZBuffEventArg.Added(buff));
        Tell(ZBuffEventArg.Hint(buff, Fixed64.One));
        // The ring is made but stays switched off, while the hint is dropped. SetVisible alone
        // then has to light the ring, without a second Added event.
        Assert.False(Assert.Single(visual.Buffs).Object.ActiveSelf);
        Assert.Empty(visual.BuffHints);
        _battle.Game.Do(() => visual.SetVisible(true));
        Assert.True(visual.Buffs[0].Object.ActiveSelf);
    }

    [Fact]
    public void A_skill_that_fires_when_a_wingman_takes_over_is_told_in_words()
    {
        ZEntity next = _battle.World.MainTeam!.Wingmans.First(member => member.IsInactive);
        ZBuff buff = New(1);
        buff.Owner = next;
        _battle.World.Call(ZCalls.NextPilot);
        // This hint goes through the world's own event list and not through Tell, just after the
        // call for the next pilot. As hints for a waiting wingman are dropped, it can only show if
        // the change of pilot has taken effect by then.
        _battle.World.Commands.BuffEvents.Add(ZBuffEventArg.Hint(buff, Fixed64.One));
        _battle.Game.Wait(0.1);
        Assert.Same(next, _battle.Scene.MainEntity);
        Assert.Single(((ZEntityBehaviour)next.Behaviour!).BuffHints);
    }

    /// <summary>The next aircraft may lack the place that the last one had.</summary>
    [Fact]
    public void A_buffs_effect_lets_go_of_the_last_aircraft()
    {
        // The binding ties track 0 to the link with ID 1. Where the aircraft has such a link, the
        // track moves the linked object, otherwise the buff's own Light.
        BuffBehaviour buff = new Template("buff", """
            <BuffBehaviour space="world">
              <Node name="Light"/>
              <With.BuffTimelinePlayable director="#"><bindings ID="1" TrackIndex="0"/></With.BuffTimelinePlayable>
              <With.TimelineDirector/>
            </BuffBehaviour>
            """).Instantiate<BuffBehaviour>(_visual.Object);
        buff.Object.GetBelow<TimelineDirector>()!.Asset = new Timeline("glow",
            """<Timeline><Change of="Light" set="x" from="0" to="5" for="1"/></Timeline>""");
        SceneObject place = SceneObject.Create("Place");
        _visual.Links = [new ZEntityBehaviourLink { ID = 1, LinkTo = place }];
        Show();
        Assert.NotEqual(0, place.Transform.LocalPosition.X);
        place.Transform.LocalPosition = default;
        _visual.Links = [];
        Show();
        // Place was set back to 0 and must stay there, while Light has gone from 0 to 5.
        Assert.Equal((0, 5), (place.Transform.LocalPosition.X, buff.Object.Find("Light")!.Transform.LocalPosition.X));

        void Show()
        {
            _battle.Game.Do(() => buff.Assign(_visual));
            // Longer than the timeline's one second, so its change has reached the end.
            _battle.Game.Wait(1.5);
        }
    }

    private ZBuff New(int instance)
    {
        ZBuff buff = ZBuff.FromDesign(ZentorDocument.Instance!.Buffs[Power], default);
        buff.Owner = _aircraft;
        buff.InstanceID = instance;
        return buff;
    }

    private ZBuff Give()
    {
        ZBuff buff = New(0);
        _aircraft.Buffs!.Add(buff);
        Tell(ZBuffEventArg.Added(buff));
        return buff;
    }

    /// <summary>
    /// The buff leaves the list before the event is sent, so whoever handles the event finds only
    /// the buffs that remain.
    /// </summary>
    private void End(ZBuff buff)
    {
        _aircraft.Buffs!.Remove(buff);
        Tell(ZBuffEventArg.Expired(buff));
    }

    private void Tell(ZBuffEventArg what) => _battle.Game.Do(() => _battle.Scene.OnBuffEvent(what));
}
