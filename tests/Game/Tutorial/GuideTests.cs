/*
 * Runs tutorial scripts through GuideManager in a headless game and checks what the player gets to
 * see: pointer, letter, mask, chat and time scale. Start wraps a script into a GuideUnit and
 * returns the task of its run, so that a test can act as the player meanwhile and then wait for
 * the end. The short element Say becomes a log line, which Listen picks out of Log.Written and
 * adds to _told; this shows which steps ran and in which order. Many tests sign in and open a
 * window first, because the Lead element points at controls in windows.
 */
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tests;

public sealed class GuideTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly List<string> _told = [];
    /// <summary>
    /// Fields are set in the order they are written, so the game exists before an object is created
    /// in it.
    /// </summary>
    private readonly GuideManager _guides = SceneObject.Create("MASTER").Add<GuideManager>();

    public GuideTests() => Log.Written += Listen;

    public void Dispose()
    {
        // Log.Written outlives the test, and a listener left on it would go on receiving the lines
        // of later tests.
        Log.Written -= Listen;
        _game.Dispose();
    }

    /// <summary>
    /// A Post waits until the steps around it are through: a and b come first, then c and d, and e
    /// last, from a Post within a Post. A Schedule runs only while its key is open and the date
    /// fits, so a span that ended in 2002 is passed over and one without an end isn't. An absent
    /// number doesn't reach 3, so falseState runs. An empty AND holds and an empty OR doesn't,
    /// which leads to b.
    /// </summary>
    [Theory]
    [InlineData("<Say a/><Post><Say c/></Post><Post><Say d/><Post><Say e/></Post></Post><Say b/>", "a b c d e")]
    [InlineData("<Schedule key='K' value='open' closeOnFinished='true'><Say a/></Schedule><Schedule key='K' value='close'><Say b/></Schedule>",
        "a")]
    [InlineData("<Schedule key='K' value='open@2001-01-01~2002-01-01'><Say a/></Schedule><Schedule key='L' value='open@2001-01-01'><Say b/></Schedule>",
        "b")]
    [InlineData("<If><Core source='Cache' condition='LargeEquals' valueType='Integer' key='N' value='3'/><Say a/><falseState><Say b/></falseState></If>",
        "b")]
    [InlineData("<SetGameData key='N' value='3'/><If><Core source='Cache' condition='LargeEquals' valueType='Integer' key='N' value='3'/><Say a/><falseState><Say b/></falseState></If>",
        "a")]
    [InlineData("<SetGameData key='N' value='3'/><If><Core source='Cache' condition='Equals' valueType='String' key='N' value='3'/><Say a/></If>",
        "a")]
    [InlineData("<If><Core source='GameConfig' condition='Large' valueType='Float' key='ActionPointRecoverUnit' value='0'/><Say a/></If>",
        "a")]
    [InlineData("<If><AND><OR/><AND/></AND><Say a/><falseState><If><AND/><Say b/></If></falseState></If>", "b")]
    [InlineData("<WaitGameEvent gameEvent='PLAYER_RENAMED'><Say a/></WaitGameEvent><Say b/>", "a")] // the event is never sent
    [InlineData("<EventSchedule gameEvent='PLAYER_RENAMED'><Say a/></EventSchedule><Post><Say b/></Post>", "b")]
    public void Steps_come_in_their_order(string script, string expected)
    {
        Task run = Start(script);
        _game.Wait(0.5);
        // Looked at before the event is sent: WaitGameEvent has run a and holds back b, while
        // EventSchedule holds back a and lets b through.
        Assert.Equal(expected, string.Join(' ', _told));
        _game.Do(() => new ZentorEventArgs(EGameEvent.PLAYER_RENAMED).SendEvent());
        _game.Run(() => run);
        // In the two scripts that name the event, the step held back comes now, which makes two.
        // In the others the event must add nothing.
        Assert.Equal(script.Contains("PLAYER_RENAMED") ? 2 : expected.Split(' ').Length, _told.Count);
        // No machine may be left on the manager once its script has ended.
        Assert.Empty(_guides.Object.AllBelow<GuideMachine>());
    }

    [Fact]
    public void What_ends_in_the_same_frame_ends_in_its_order()
    {
        string branches = string.Concat(new[] { 1, 2, 3 }.Select(i => // each ends with an error of its own
            $"<GuideMultiExecutionSequential><ChatHideScreenMessage fadeTime='0' hideWhenFinish='false'/><ChatSetCharacterActive characterIndex='{i}'/></GuideMultiExecutionSequential>"));
        // The three branches have the same steps and so reach their errors in the same frame; the
        // errors must still come in the order of the branches.
        _game.Run(() => Start($"<GuideMultiExecutionSimultaneously>{branches}</GuideMultiExecutionSimultaneously>"));
        Assert.Equal(["[Chat] No Character 1", "[Chat] No Character 2", "[Chat] No Character 3"], _game.Errors);
    }

    [Fact]
    public void A_step_that_is_done_stays_done_on_this_device()
    {
        const string Step = "<Schedule key='Step' value='open' closeOnFinished='true'><Say a/></Schedule>";
        // Each run gets a new GuideUnit, so only what was stored under the key "Step" can keep the
        // second one from telling a again.
        _game.Run(() => Start(Step));
        _game.Run(() => Start(Step));
        Assert.Equal(["a"], _told);
    }

    [Fact]
    public void Whatever_becomes_of_a_script_the_player_can_go_on()
    {
        // Leaves something of each kind to be cleared up. The time scale is set twice, so that
        // going back to the value before the last change, 0.1, wouldn't pass for 1.
        const string Mess = "<SetTimeScale timeScale='0.1'/><SetTimeScale timeScale='0'/><CreatePointer animateTime='1'/><ObjectScreenText textID='842000001'/><WaitInput type='Wait'/>";
        // The element If has no condition.
        Task failed = Start(Mess + "\n<ChatTalk characterIndex='4' chatStringID='842000001'/>\n<If><Say a/></If>");
        // The script now stands at the ChatTalk step, with the mask shown and time at a halt.
        _game.Run(() => Wait.Until(() => UIChat.Instance!.Object.ActiveInHierarchy));
        Assert.True(ClickableMask.IsShown);
        Assert.Equal(0, Time.Scale);
        // Closing the chat ends ChatTalk, and the script goes on to the If that fails.
        _game.Do(() => UIChat.Instance!.Hide().Forget());
        GuideException error = Assert.Throws<GuideException>(() => _game.Run(() => failed));
        Assert.StartsWith("test.xml(3)", error.Message);
        IsClear();

        // Two ways out, a plain stop and a restart of the game, must both cancel the run and leave
        // nothing of the script on screen.
        foreach (Action stop in (Action[])[_guides.StopAll, Restart])
        {
            Task stopped = Start(Mess + "<RunGuide guidePath='last-ferry'/>");
            _game.Wait(1);
            _game.Do(stop);
            Assert.ThrowsAny<OperationCanceledException>(() => _game.Run(() => stopped));
            IsClear();
        }

        void Restart()
        {
            ZUtility.RestartGame();
            _guides.StopAll(); // as the lobby does when it is left
        }

        void IsClear()
        {
            _game.Wait(1);
            Assert.Equal(1, Time.Scale);
            Assert.False(ClickableMask.IsShown || UIChat.Instance!.Object.ActiveSelf
                || HeadlessGame.FindText(LocalizationManager.Get(842000001)) != null);
            Assert.Null(Scenes.FindComponent<UIPointer>());
        }
    }

    [Fact]
    public void A_help_ends_quietly_when_its_window_is_gone()
    {
        _game.SignIn();
        _game.Run(() => Start("<Say a/><Lead finder='UIGoneWindow/Button' textID='842000001'/><Say b/>"));
        // The window isn't open, so the guide ends at the Lead: b is never told, and no error is
        // logged.
        Assert.Equal(["a"], _told);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Nothing_is_pointed_at_that_cannot_be_used()
    {
        _game.SignIn();
        _game.Open<UIPlayerRenameWindow>();
        UIButton button = _game.Find("Confirm").Get<UIButton>()!;
        button.LooksDisabled = true; // a tap would only show what is missing
        // The window in "until" never opens, so this one Lead lasts for the whole test and has to
        // follow each change of the button.
        Start("<Lead finder='UIPlayerRenameWindow/Confirm' until='UIGoneWindow' free='true'/>");
        foreach (bool usable in (bool[])[false, true, false, true])
        {
            button.LooksDisabled = !usable;
            // Interactable stays true throughout, so only LooksDisabled can decide whether the
            // pointer is there.
            button.Interactable = true;
            _game.Wait(4);
            Assert.Equal(usable, Scenes.FindComponent<UIPointer>() != null);
        }
    }

    [Fact]
    public void Who_stops_a_guide_that_is_loading_its_film_never_sees_it()
    {
        Task stopped = Start("<PlayVideo videoAddr='films/last-ferry'/>");
        // Comes right after the start, while the film is still being loaded.
        _game.Do(_guides.StopAll);
        Assert.ThrowsAny<OperationCanceledException>(() => _game.Run(() => stopped));
        // Gives a film that finishes loading late the time to appear, which it must not do.
        _game.Wait(0.5);
        Assert.False(VideoManager.IsPlaying);
    }

    [Fact]
    public void Pointer_and_letter_make_way_while_a_window_opens()
    {
        _game.SignIn();
        _game.Open<UIPlayerRenameWindow>();
        Start("<Lead finder='UIPlayerRenameWindow/Confirm' until='UIGoneWindow' free='true' textID='842000001'/>");
        _game.Run(() => Wait.Until(IsShown));
        // Holding this lock is what makes the interface count as busy, as it is while a window
        // opens. The end of the block gives it back, and the letter and the pointer may return.
        using (ZMonitor.TryEnter(ZDefine.LOCKER_KEY_UI_INTERACTABLE))
        {
            _game.Wait(0.1);
            Assert.False(UIGuideLetter.Instance!.Object.ActiveSelf || Scenes.FindComponent<UIPointer>() != null);
        }

        _game.Wait(0.3);
        Assert.True(IsShown());
        Assert.Equal(1, UIGuideLetter.Instance!.Object.Find("Letter")!.Get<CanvasGroup>()!.Alpha); // it was still dropping before
        _game.Do(() => ZUtility.ShowFloatingWindow("Unlocks later", showIcon: false));
        _game.Wait(1);
        Assert.False(UIGuideLetter.Instance.Object.ActiveSelf); // or nobody could read the message
        _game.Wait(3);
        Assert.True(IsShown());

        static bool IsShown() => UIGuideLetter.Instance!.Object.ActiveSelf && Scenes.FindComponent<UIPointer>() != null;
    }

    [Fact]
    public void A_letter_about_a_window_waits_until_it_is_open()
    {
        _game.SignIn();
        using (ZMonitor.TryEnter(ZDefine.LOCKER_KEY_UI_INTERACTABLE))
        {
            // The lock is already held when the guide starts, so the letter must wait before it
            // shows at all, not only hide again.
            Start("<Lead textID='842000001'/>");
            _game.Wait(0.2);
            Assert.False(UIGuideLetter.Instance!.Object.ActiveSelf);
        }

        _game.Wait(0.2);
        Assert.True(UIGuideLetter.Instance.Object.ActiveSelf);
    }

    [Fact]
    public void The_step_that_was_done_last_is_passed_over()
    {
        _game.SignIn();
        ZClient.Account!.Tutorial_Steps = 32;
        Task done = Start("<Step number='32'><Lead textID='842000001'/></Step>");
        _game.Wait(0.2);
        // The step number equals the last one done, so the Lead inside is skipped. Were it shown,
        // the run would still be waiting for the player.
        Assert.True(done.IsCompleted);
    }

    [Fact]
    public void Nobody_is_called_back_from_the_way_to_a_flight()
    {
        _game.SignIn();
        ZClient.Account!.Tutorial_Steps = 32;
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20000102L);
        UIFormationWindow fleet = _game.Open<UIFormationWindow>();
        // This lesson points into the fleet window itself, so it may show while that window is
        // open.
        Task ownLesson = Start("<Lead finder='UIFormationWindow/btnAuto' read='true' textID='842000001'/>");
        _game.Run(() => Wait.Until(() => ClickableMask.IsShown)); // a lesson about the fleet may begin here
        _game.Tap("ClickableMask");
        _game.Run(() => ownLesson);

        // This one names no control in the window, so it is held back as long as the window is
        // open and comes once it is closed.
        Start("<Lead textID='842000001'/>");
        _game.Wait(3);
        Assert.False(ClickableMask.IsShown);
        _game.Close(fleet);
        _game.Run(() => Wait.Until(() => ClickableMask.IsShown));
    }

    [Fact]
    public void A_press_on_the_button_that_a_letter_shows_counts_at_once()
    {
        _game.SignIn();
        _game.Open<UIPlayerRenameWindow>();
        int pressed = 0;
        _game.Find("Confirm").Get<UIButton>()!.Click.Add(() => pressed++);
        // Some letters light a place with buttons.
        _game.Do(() => new Template("t", "<Panel name='Place' fill='0'/>").Instantiate(_game.Find("Confirm")));
        // Either tap ends the lesson, but only the one on the button may press it. The count isn't
        // reset, so the mask has to come first: 0 after it, 1 after the button.
        foreach (string tapped in (string[])["ClickableMask", "Confirm"])
        {
            Task lesson = Start("<Lead finder='UIPlayerRenameWindow/Place' read='true' takesTap='true' textID='842000001'/>");
            _game.Run(() => Wait.Until(() => ClickableMask.IsShown));
            _game.Tap(tapped);
            _game.Run(() => lesson);
            Assert.Equal(tapped == "ClickableMask" ? 0 : 1, pressed);
        }
    }

    [Fact]
    public void A_look_at_the_settings_holds_up_no_later_lesson()
    {
        _game.SignIn();
        _game.Open<UIPlayerRenameWindow>();
        ClickableMask mask = ClickableMask.Instance!;
        // Lets a tap through to this button although the mask is shown, and such a tap ends the
        // Show below.
        _game.Do(() => mask.LeaveOpen(_game.Find("Confirm")));
        Task detour = _game.Start(() => mask.Show(waitFired: true));
        _game.Tap("Confirm");
        _game.Run(() => detour);
        _game.Do(mask.Hide);
        // The mark is still set after Hide, so the next lesson starts with it and must not be held
        // up by it.
        Assert.True(mask.WasDetour);

        Task lesson = Start("<Lead finder='UIPlayerRenameWindow/Confirm' until='UIOptionWindow' free='true'/>");
        _game.Wait(1);
        _game.Open<UIOptionWindow>();
        _game.Wait(1);
        // The window named in "until" has opened, which has to end the lesson in spite of the
        // earlier detour.
        Assert.True(lesson.IsCompleted);
    }

    [Fact]
    public void A_mistake_in_a_script_is_named_with_its_line()
    {
        string[] faults =
        [
            .. new GuideUnit("test",
                "<GuideUnit>\n<Jump/>\n<ChatTalk text='5'/>\n<PlaySound audio='sound/nothing'/>\n<If><Core key='a' source='7'/></If>\n<Say/></GuideUnit>")
                .Faults,
            .. new GuideUnit("test", "<GuideUnit>\n<If>").Faults,
        ];
        Assert.Equal(["test.xml(2)", "test.xml(3)", "test.xml(4)", "test.xml(5)", "test.xml(6)", "test.xml(2)"],
            faults.Select(fault => fault[..fault.IndexOf(':')]));
    }

    /// <summary>
    /// Times are read and written in UTC, so 10:00 at +02:00 becomes 08:00Z. A span whose start
    /// can't be read, as "soon", is dropped whole and written as nothing. The last column is a time
    /// inside the span, or empty where there is none.
    /// </summary>
    [Theory]
    [InlineData("", "", "")]
    [InlineData("2026-01-31 08:00:00Z", "2026-01-31 08:00:00Z", "2026-01-31 08:00:00Z")]
    [InlineData("2026-01-31T10:00:00+02:00 ~", "2026-01-31 08:00:00Z", "2026-01-31 08:00:00Z")]
    [InlineData("~2026-01-31", "~2026-01-31 00:00:00Z", "2026-01-30 23:59:59Z")]
    [InlineData("soon~2026-01-31", "", "")]
    public void Spans_of_time_are_read_as_they_are_written(string text, string written, string within)
    {
        DateTimeRange range = DateTimeRange.Parse(text);
        Assert.Equal(written, range.ToString());
        Assert.Equal(within.Length > 0, DateTimeRange.TryParseUTC(within, out DateTime time) && time.IsBetween(range));
        // Takes a time that must lie outside: the end itself, as the end no longer belongs to the
        // span, or else the second before the start. A span with neither contains no time, so the
        // time from the line above serves.
        Assert.False((range.End ?? range.Start?.AddSeconds(-1) ?? time).IsBetween(range));
    }

    private Task Start(string script)
    {
        // <Say a/> is short for a line in the log.
        string xml = System.Text.RegularExpressions.Regex.Replace(script, "<Say (.)/>",
            "<Log type='Info' logInBuild='true' logString='say $1'/>");
        // The outer element is put on the script's first line without a break, so line numbers in
        // error messages are those of the script.
        return _game.Start(() => _guides.Run(new GuideUnit("test", $"<GuideUnit>{xml}</GuideUnit>")));
    }

    private void Listen(LogLevel level, string text)
    {
        // The log also carries the game's other lines. Only those with the prefix come from Say,
        // and cutting off its four characters leaves the letter.
        if (text.StartsWith("say ", StringComparison.Ordinal))
            _told.Add(text[4..]);
    }
}
