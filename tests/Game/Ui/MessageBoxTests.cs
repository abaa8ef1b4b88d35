/*
 * Checks that a question gets one answer, whether from a button, from Escape, from a restart or
 * from another question that takes its place. Ask opens the shared MessageBox and returns at once
 * with the pending task; the test then lets time pass, taps, and collects the answer with Run. The
 * confirm callback writes the question into _confirmed, which shows whether it ran and for which
 * question.
 */
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;
using static Zentor.Game.Ui.MessageBox;

namespace Zentor.Game.Tests.Ui;

public sealed class MessageBoxTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly List<string> _confirmed = [];

    public void Dispose()
    {
        // The account is static, and the Escape test sets one.
        ZClient.Account = null;
        _game.Dispose();
    }

    /// <summary>
    /// Start rather than Run, because Run would wait for an answer that the test has yet to give.
    /// </summary>
    private Task<UserSelection> Ask(string question, SelectionMode mode = SelectionMode.Yes_No) =>
        _game.Start(() => MessageBox.Instance!.Show("Title", question, mode, SpriteType.Warning, () => _confirmed.Add(question)));

    [Theory]
    [InlineData("OK", UserSelection.Yes)]
    [InlineData("Cancel", UserSelection.No)]
    public void The_player_answers(string button, UserSelection expected)
    {
        Task<UserSelection> answer = Ask("Leave?");
        _game.Wait(0.5);
        Assert.True(_game.Shows("Leave?"));
        _game.TapText(button);
        _game.TapText(button); // once is enough
        _game.Wait(0.5);
        Assert.Equal(expected, _game.Run(() => answer));
        Assert.Equal(expected == UserSelection.Yes ? ["Leave?"] : [], _confirmed);
        Assert.False(MessageBox.Instance!.Object.ActiveSelf);
    }

    [Theory]
    [InlineData(SelectionMode.Yes_No, UserSelection.No)]
    [InlineData(SelectionMode.Confirm, UserSelection.Yes)]
    [InlineData(SelectionMode.No_Action, null)] // stays until the code hides it
    public void Escape_answers_the_question_and_nothing_behind_it(SelectionMode mode, UserSelection? expected)
    {
        // During the tutorial Escape would be ignored.
        ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), Tutorial_Steps = 10000 };
        // A window lies behind the box so that an Escape that goes too far would close it and
        // change TopWindow.
        UISampleWindow behind = _game.Open<UISampleWindow>();
        Task<UserSelection> answer = Ask("Leave?", mode);
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        _game.Wait(0.5);
        // A No_Action box gives no answer to Escape, so waiting for one here would not end. For
        // that mode the test looks just at IsCompleted.
        if (expected != null)
            Assert.Equal(expected, _game.Run(() => answer));
        Assert.Equal(expected != null, answer.IsCompleted);
        Assert.Equal(behind, _game.Windows.TopWindow);
    }

    [Fact]
    public void No_question_outlives_a_restart()
    {
        Task<UserSelection> answer = Ask("Leave?");
        _game.Wait(0.5);
        _game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        _game.Wait(0.5);
        Assert.False(MessageBox.Instance!.Object.ActiveSelf);
        Assert.Equal(UserSelection.Cancel, _game.Run(() => answer));
        Assert.Empty(_confirmed);
    }

    [Theory]
    [InlineData(0)] // the first one is still coming
    [InlineData(0.5)]
    public void Who_asks_twice_gets_two_answers(double between)
    {
        Task<UserSelection> first = Ask("Leave?");
        _game.Wait(between);
        Task<UserSelection> second = Ask("Delete all?");
        _game.Wait(0.5);
        // The question that was pushed aside ends with Cancel, which differs from the No of a
        // pressed button, and its confirm callback doesn't run. This holds even with no wait in
        // between, when the first box has not fully appeared.
        Assert.Equal(UserSelection.Cancel, _game.Run(() => first));
        Assert.False(second.IsCompleted);
        _game.TapText("OK");
        _game.Wait(0.5);
        Assert.Equal(UserSelection.Yes, _game.Run(() => second));
        Assert.Equal(["Delete all?"], _confirmed);
    }

    [Fact]
    public void A_question_that_comes_while_the_last_one_goes_changes_neither_answer()
    {
        Task<UserSelection> first = Ask("Leave?");
        _game.Wait(0.5);
        _game.TapText("OK");
        // No time passes between the tap and this question, so the first box is still closing. The
        // first must keep its Yes, and its closing must neither hide nor answer the second.
        Task<UserSelection> second = Ask("Delete all?", SelectionMode.Confirm);
        _game.Wait(0.5);
        Assert.Equal(UserSelection.Yes, _game.Run(() => first));
        Assert.True(_game.Shows("Delete all?"));
        Assert.False(second.IsCompleted);
        _game.TapText("OK");
        _game.Wait(0.5);
        Assert.Equal(UserSelection.Yes, _game.Run(() => second));
    }
}
