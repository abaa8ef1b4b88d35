/*
 * Brings a player into the lobby and changes the world around the player: gifts, letters, the
 * clock and the connection. The changes are made directly at the script's own servers or clock,
 * behind the client's back. Steps that give something or move the clock therefore end in HearOfIt,
 * which asks until the client has caught up and then refreshes the windows. Steps that need these
 * servers fail where the script runs without them. Questions are the exception to waiting: they
 * stay open until a later step compares the answers.
 */
using System.Globalization;
using Zentor.Game.Client;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Workbench.Driving;

// Steps for account and lobby, and for gifts, letters, time and lost connections.
public sealed partial class DriveScript
{
    /// <summary>
    /// In the order of asking, which is also the order in which Answers expects them.
    /// </summary>
    private readonly List<Task<MessageBox.UserSelection>> _answers = [];

    /// <summary>
    /// For steps that can't do without the servers. Where their absence is acceptable, the code
    /// asks Around?.Servers instead.
    /// </summary>
    private Server.LocalServers Servers => Around?.Servers ?? throw new CommandException("the servers are elsewhere");

    /// <summary>
    /// Read anew at each use, because it is 0 until a new player has signed in.
    /// </summary>
    private static long PlayerNumber => SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID);

    /// <summary>Signs in and waits for the lobby. Only a new player is asked how to sign in.</summary>
    private void EnterLobby(string kind)
    {
        if (PlayerNumber == 0)
            Do("tap text 810008035");
        Do("wait text 800000200");
        Around?.Servers?.Patron.SkipTutorial(PlayerNumber);
        // Any other kind changes nothing further. Without own servers these three fail, while a
        // plain entry still works.
        if (kind == "rich")
            Servers.Patron.Endow(PlayerNumber); // now, before the client loads the player's data
        else if (kind == "complete")
            Servers.Patron.Complete(PlayerNumber);
        else if (kind == "practised")
            Servers.Patron.Practise(PlayerNumber);
        // The order matters: the greeting can only be taken once the page is there, and the fade
        // and the mask must be gone before the next step taps.
        foreach (string part in (string[])
            ["tap Background/Anywhere", "wait HangarPage", "greeting", "top UIHangarMainMenuWindow", "gone Fade", "gone BlockMask"])
        {
            Do(part);
        }

        foreach (string guide in (string[])["unlock-workshop", "unlock-pass", "unlock-dispatch", "unlock-arena", "unlock-events"])
            SaveManager.SetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + guide, true); // a page's first explanation would block the script's taps
    }

    /// <summary>
    /// Takes the day's rewards and closes the events' flyers, if there are any, so that a script begins at the bare page. Other
    /// rewards are left to the script.
    /// </summary>
    private void TakeGreeting()
    {
        while (true)
        {
            UIGenericWindow? greeting = null;
            Until(() =>
            {
                UIGenericWindow? top = UIWindowManager.Instance?.TopWindow;
                // A greeting that is still moving in or out doesn't count, as a tap on it could
                // get lost.
                greeting = top is UIDailyWindow { Performing: false } or UIActivityADWindow { Performing: false } ? top : null;
                // Three ways to come to rest: a greeting to close, a reward window that is left to
                // the script, or the end of the lobby's start. The last two leave greeting null
                // and end the loop.
                return greeting != null || top is UIRewardWindow { Performing: false, Object.ActiveSelf: true }
                    || !ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT);
            }, "the lobby doesn't come to rest");
            if (greeting == null)
                return;
            // Worked out before the tap, which changes these answers. With both rewards due, the
            // first round isn't the last: it waits until the newcomers' reward is taken, not for
            // another window. The next round finds one reward left and waits for the window to go.
            bool isLast = greeting is not UIDailyWindow || !UIDailyWindow.IsCurrentlyHasNewbieLoginReward()
                || !UIDailyWindow.IsCurrentlyHasRepeatLoginReward();
            Do("tap CloseButton");
            // The usual calendar follows the one for newcomers.
            Until(() => isLast ? UIWindowManager.Instance?.TopWindow != greeting : !UIDailyWindow.IsCurrentlyHasNewbieLoginReward(),
                "it doesn't go on");
        }
    }

    private void Open(string rest)
    {
        string[] words = rest.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The first word names the window; the others go to WindowFiller, which supplies what the
        // window needs to open.
        Wait((UIWindowManager.Instance ?? throw new CommandException("there are no windows here"))
            .OpenWindow(words[0], (Func<UIGenericWindow, Task>)(window => WindowFiller.Fill(window, words[1..]))));
        // A wrong name shows itself as a logged error, so this text has to agree with the message
        // that the window manager logs.
        if (_errors.Take($"Invalid window name {words[0]} "))
            throw new CommandException("there is no such window");
        if (UIWindowManager.Instance.TopWindow is UIShowWindow show)
            show.PlayTimelineEffect();
        Find(words[0]);
    }

    /// <summary>
    /// Doesn't wait, so that a script can ask several questions before it answers the first.
    /// </summary>
    private void Ask(string question) =>
        _answers.Add(MessageBox.Instance!.Show(question, question, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning));

    private void Answers(string expected)
    {
        Until(() => _answers.TrueForAll(answer => answer.IsCompleted), "somebody still waits");
        // One word for each question, with single spaces between, whatever the order in which they
        // were answered. Neither method empties the list, so a later check has to name the earlier
        // answers too.
        if (string.Join(' ', _answers.Select(answer => answer.Result)) is var given && given != expected)
            throw new CommandException($"the answers are {given}");
    }

    /// <summary>
    /// Anything but the three special words is read as a list of gifts. They are given one by one,
    /// so those before an unknown id have already been given when the step fails.
    /// </summary>
    private void Give(string what)
    {
        if (what == "rich")
            Servers.Patron.Endow(PlayerNumber);
        else if (what == "everything")
            Servers.Patron.Complete(PlayerNumber);
        else if (what.StartsWith("experience ", StringComparison.Ordinal))
            Servers.Patron.Teach(PlayerNumber, (int)Number(what[11..], "an amount"));
        else
            foreach ((long id, int count) in Gifts(what))
                if (!Servers.Patron.Give(PlayerNumber, id, count))
                    throw new CommandException($"nothing has the id {id}");
        HearOfIt();
    }

    private void SendLetter(string letter)
    {
        (string title, string attached) = letter.Split(' ', 2) is [var first, var rest] ? (first, rest) : (letter, "");
        // The text's number is the title's plus one: "700100 50000002x120" sends title 700100 with
        // text 700101 and 120 pieces of 50000002. Without a second word nothing is attached.
        Servers.Mails.Send(PlayerNumber, title, $"{(int)Number(title, "a letter's title") + 1}", [.. Gifts(attached)]);
    }

    /// <summary>
    /// Takes a moment in UTC, such as 2030-01-31T08:00, or a span with its unit: "8h" is 8 * 3600 =
    /// 28800 seconds.
    /// </summary>
    private void PassTime(string span)
    {
        bool isMoment = DateTimeOffset.TryParseExact(span, "yyyy-MM-dd'T'HH:mm",
            CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out DateTimeOffset moment);
        // A moment becomes its distance from the servers' clock, not the computer's, cut to whole
        // seconds. It is negative if the moment has passed.
        long seconds = isMoment
            ? (long)(moment - (Around ?? throw new CommandException("there is no clock here")).Clock.GetUtcNow()).TotalSeconds
            : Number(span[..^1], "a time like 8h") * (span[^1] switch
            {
                's' => 1,
                'm' => 60,
                'h' => 3600,
                'd' => 86400,
                _ => throw new CommandException("later 90s, 5m, 8h or 2d"),
            });
        (Around ?? throw new CommandException("there is no clock here")).Clock.Pass(seconds);
        HearOfIt();
    }

    /// <summary>
    /// Takes effect at the next answer, so the script still has to do something that asks the
    /// servers. Without a line to cut, nothing happens.
    /// </summary>
    private void Cut(string when)
    {
        if (when is not ("" or "after"))
            throw new CommandException("cut, or cut after");
        (Around ?? throw new CommandException("there is no line here")).Line?.CutAtNextAnswer(arrives: when == "after");
    }

    /// <summary>Asks the servers until the client has all changes. Each answer brings the servers' time and some of them.</summary>
    private void HearOfIt()
    {
        // Before signing in there is no player to ask about; the sign-in loads the data anyway.
        if (ZClient.Account == null)
            return;
        // Asks at least once. Without own servers nobody can tell whether more is to come, so one
        // answer has to do.
        do
            Wait(ZClient.Instance!.GetPlayerUpdate());
        while (Around?.Servers is { } servers && !servers.Patron.HasHeardAll(PlayerNumber));
        new ZentorEventResourceChangedArgs().SendEvent(); // updates the open windows
    }

    /// <summary>"50000002x120 210100"</summary>
    private static IEnumerable<(long Id, int Count)> Gifts(string list) =>
        list.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(gift => gift.Split('x'))
            .Select(gift => (Number(gift[0], "an id"), gift.Length > 1 ? (int)Number(gift[1], "an amount") : 1));

    /// <summary>
    /// Takes digits with an optional sign in front, no spaces or separators, whatever the
    /// computer's language. The second argument completes the error: "'abc' is not an id".
    /// </summary>
    private static long Number(string text, string what) =>
        long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long number)
            ? number
            : throw new CommandException($"'{text}' is not {what}");
}
