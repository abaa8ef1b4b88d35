/*
 * Plays conversations on UIChat in a headless game, by tapping named controls and reading the text
 * on screen. Say starts a line and returns while it may still be appearing, so that a test can act
 * in the middle of it. Ask opens the question whether to skip, Confirm answers it, and both wait
 * until the message box has followed. Time moves only through _game, by waiting, stepping or
 * running a task to its end.
 */
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests;

public sealed class ChatTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    private static UIChat Chat => UIChat.Instance!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_tap_completes_the_page_and_the_next_one_turns_it()
    {
        // 30 sentences of 25 characters and 29 spaces make 779 characters, too many for one page.
        string line = string.Join(' ', Enumerable.Repeat("One word after the other.", 30));
        Say(line, 10);
        _game.Tap("TalkBox"); // too early
        // The early tap must not complete the page, so only the first few letters are there.
        Assert.InRange(Shown.Length, 1, 20);
        string read = "";
        for (int pages = 0; !Chat.IsChatFinished; pages++)
        {
            // Ends the test if the taps don't get the chat to its end, where the loop would
            // otherwise run forever.
            Assert.True(pages < 10);
            // A tap right after the page has begun is ignored, as the one above shows, so each tap
            // is preceded by a pause.
            _game.Wait(0.4);
            _game.Tap("TalkBox");
            read += Shown;
            _game.Wait(0.4);
            _game.Tap("TalkBox");
        }

        // The pages contain line breaks that the text itself doesn't have.
        Assert.Equal(line, read.Replace("\n", ""));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Skipping_is_asked_about_and_ends_with_the_conversation()
    {
        Say("Good evening.", 0);
        Ask();
        _game.Do(() => Chat.Hide().Forget()); // the conversation ends while the player still thinks about it
        _game.Wait(1);
        Say("And another one.", 0);
        // This answers the question asked in the first conversation, so it must not skip the
        // second.
        Confirm();
        Assert.False(Chat.IsChatFinished);

        Ask();
        Confirm();
        Assert.True(Chat.IsChatFinished);
        // A script may go on for a few steps after its conversation was skipped, and those steps
        // must still end without an error.
        _game.Run(() => Chat.AddCharacter(1, CharacterType.Left, "Late", (Sprite?)null));
        _game.Run(Chat.Hide);
        Assert.False(Chat.Object.ActiveSelf);
        // Skipping holds for one conversation only, so the next one shows its text again.
        Say("A new one.", 0);
        Assert.Equal("A new one.", Shown);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Escape_asks_whether_to_skip_and_the_narrator_waits_for_the_answer()
    {
        Task told = _game.Start(() => Chat.ShowFullScreenText("Forty years ago", 0, 1));
        Escape();
        _game.Wait(5);
        Assert.True(MessageBox.Instance!.Object.ActiveSelf);
        Assert.False(told.IsCompleted);
        // The second press closes the question without skipping, and only then can the text come
        // to its end.
        Escape();
        _game.Wait(1);
        Assert.False(MessageBox.Instance.Object.ActiveSelf);
        Assert.True(told.IsCompleted);

        void Escape()
        {
            // Both events are posted before the step, so the game gets a whole key press in one
            // frame.
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
            Input.Post(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
            _game.Step();
        }
    }

    [Fact]
    public void With_auto_a_line_goes_on_by_itself_and_counts_as_watched()
    {
        Say("Good evening.", 10);
        Assert.False(Watched());
        _game.Tap("AutoButton");
        Assert.True(Watched());
        _game.Wait(5);
        Assert.True(Chat.IsChatFinished);
        _game.Tap("AutoButton"); // the player's choice is kept

        bool Watched()
        {
            // Cleared first, so that a true can only come from the frame that follows.
            Graphics.IsWatched = false;
            _game.Step();
            return Graphics.IsWatched;
        }
    }

    [Fact]
    public void The_picture_stays_dark_behind_texts_that_follow_each_other_and_lights_up_after_the_last()
    {
        // Inactive objects are searched too, since the shade need not be active before the first
        // text.
        UIImage shade = Chat.Object.AllBelow<UIImage>(includeInactive: true).Single(image => image.Object.Name == "fullScreenShade");
        _game.Run(() => Chat.ShowFullScreenText("It signs.", 0.5f, 1));
        Task told = _game.Start(() => Chat.ShowFullScreenText("The sun goes down.", 0.5f, 1));
        // Looks at each frame of the second text, its beginning included, where the shade would
        // flicker if the end of the first had let it fade.
        for (; !told.IsCompleted; _game.Step())
            Assert.InRange(shade.Alpha, 0.8f, 1);
        _game.Wait(0.6);
        Assert.Equal(0, shade.Alpha);
    }

    [Fact]
    public void A_conversation_that_begins_while_the_last_place_goes_dark_stays()
    {
        _game.Do(() => Chat.SetBackground(new Template("place", "<Image name='Hangar' fill='0'/>")));
        Say("Here we are.", 0);
        _game.Do(() => Chat.Hide().Forget());
        // Three frames later the old conversation is still on its way out, and the new place is
        // set into the middle of that.
        _game.Step(3);
        _game.Do(() => Chat.SetBackground(new Template("place", "<Image name='Bar' fill='0'/>")));
        Say("And somewhere else.", 0);
        // Long enough for the earlier Hide to finish, which must not take the new place and text
        // with it.
        _game.Wait(2);
        Assert.True(_game.Find("Bar").ActiveInHierarchy);
        Assert.Equal("And somewhere else.", Shown);
    }

    [Fact]
    public void Whoever_speaks_has_their_name_on_the_plate_and_stands_before_the_others()
    {
        _game.Run(() => Chat.AddCharacter(1, CharacterType.Left, "Toby", Assets.Find<Sprite>("pilot-half/1002")));
        _game.Run(() => Chat.AddCharacter(2, CharacterType.Right, "", (Sprite?)null)); // a narrator
        _game.Do(() => Chat.SetTalkingCharacter(1, 0));
        Say("Evening post!", 0);
        Assert.True(_game.Shows("Toby"));
        Assert.Equal(1, _game.Find("Char 1").SiblingIndex);
        _game.Do(() => Chat.SetTalkingCharacter(2, 0.2f));
        _game.Wait(0.5);
        Assert.False(_game.Shows("Toby"));
        Assert.Empty(_game.Errors);
        _game.Do(() => Chat.SetTalkingCharacter(3, 0));
        // An unknown number is logged and doesn't throw, so a script goes on after it.
        Assert.Equal("[Chat] No Character 3", Assert.Single(_game.Errors));
    }

    [Fact]
    public void A_stage_takes_things_of_ones_own_and_a_mark_that_more_follows()
    {
        SceneObject hint = Chat.Object.AllBelow<UIImage>(includeInactive: true).Single(image => image.Object.Name == "nextHint").Object;
        Say("All on one page.", 0);
        Assert.False(hint.ActiveSelf);
        _game.Do(() => Chat.SetNextHint(true));
        Assert.True(hint.ActiveSelf);
        // CheckNextHint sets the mark by ShowNextHintWhenFinished and so overrules SetNextHint:
        // off while that is false, on once it is true.
        _game.Do(Chat.CheckNextHint);
        Assert.False(hint.ActiveSelf);
        _game.Do(() => Chat.ShowNextHintWhenFinished = true);
        _game.Do(Chat.CheckNextHint);
        Assert.True(hint.ActiveSelf);

        var thing = new Template("thing", "<Image name='Thing' size='10'/>");
        SceneObject? made = _game.Start(() => Chat.SetObject(hint.Rect, thing));
        Assert.Same(hint, made!.Parent);
        Assert.Null(Chat.SetObject(hint.Rect, null));
        _game.Run(Chat.Hide);
        Assert.False(hint.ActiveSelf); // otherwise it would be seen before the next conversation's first words
        Assert.Empty(_game.Errors);
    }

    /// <summary>
    /// The English line has 43 characters and the Chinese one 14, yet both must be unfinished after
    /// 0.9 seconds and whole after 1.7. A pace counted in characters alone would fail one of them.
    /// </summary>
    [Theory]
    [InlineData("The sky stays shut until somebody opens it.")]
    [InlineData("天空一直关着，等人去打开它。")]
    public void A_line_takes_about_as_long_in_all_languages(string line)
    {
        Say(line, 10);
        _game.Wait(0.9);
        Assert.NotEqual(line, Shown.Replace("\n", ""));
        _game.Wait(0.8);
        Assert.Equal(line, Shown.Replace("\n", ""));
    }

    private string Shown => _game.Find("contentText").Get<UIText>()!.Text;

    private void Ask()
    {
        _game.Tap("SkipButton");
        // Waits until the box is fully opaque, so that the next tap meets a box that has finished
        // appearing.
        _game.Run(() => Wait.Until(() => MessageBox.Instance!.Object is { ActiveSelf: true } box && box.Get<CanvasGroup>()!.Alpha >= 1));
    }

    private void Confirm()
    {
        _game.Tap("confirmBtn");
        _game.Run(() => Wait.Until(() => !MessageBox.Instance!.Object.ActiveSelf));
        // Two more frames let the chat act on the answer before the caller looks at it.
        _game.Step(2);
    }

    private void Say(string text, int speed)
    {
        _game.Start(() => Chat.Show(text, speed));
        // Both conditions are needed: the chat must be busy with the line, and its first letters
        // must be on screen.
        _game.Run(() => Wait.Until(() => !Chat.IsChatFinished && Shown.Length > 0));
    }
}
