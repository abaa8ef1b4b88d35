/*
 * Drives the client against running servers and bends single messages on the way between them. A
 * hook on the Login or Lobby line gets a message's id and body and decides what goes on: the same
 * body, another one, nothing for a null answer, or a broken connection when it throws. Tests use
 * Start when they must act before a call ends and Run when they can wait for it; then they check
 * the ids in Seen, the events and the account. Visit logs in under a host's address, and Refusal
 * builds answers byte by byte.
 */
using System.Diagnostics;
using System.Numerics;
using System.Text;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Tests;

/// <summary>The client against the real servers over connections that break, lie and fall silent.</summary>
public sealed class ClientTests : IDisposable
{
    /// <summary>
    /// Ids of requests. An answer has the id of its request plus one, so hooks on answers compare
    /// with MemberLogin + 1, which is 110.
    /// </summary>
    private const int GetPlayerInfo = 201, GetRCode = 107, MemberLogin = 109,
        GameLogin = 101, SetPrefs = 289, MailCount = 601, MailList = 603;

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so hooks, lists of seen ids and saved
    /// codes start afresh.
    /// </summary>
    private readonly ClientFixture _game = new();

    private ZClient Client => _game.Client;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A small request for tests that need some traffic with the lobby; the value tells one call
    /// from the next.
    /// </summary>
    private Task<NetSetPrefsAck> Save(string value) => Client.SetPrefs("key", value);

    [Fact]
    public void A_guest_gets_an_account_and_finds_it_again()
    {
        const int Ahead = 3600;
        _game.Clock.Pass(TimeSpan.FromSeconds(Ahead));
        // Runs from before the login, so it is at least as long as the last answer is old. The
        // lower bound below can then allow for a slow machine.
        var used = Stopwatch.StartNew();
        _game.LogIn();
        Account account = ZClient.Account!;
        Assert.NotEmpty(account.ShowID);
        Assert.NotEmpty(account.AirplaneBackpack!);
        Assert.Equal([GetRCode, MemberLogin], _game.Login.Seen);
        Assert.Equal([EGameEvent.USER_LOGIN_LOBBY_SUCCEED, EGameEvent.PLAYER_INFO_UPDATED, EGameEvent.ITEM_ENTITY_CHANGED], _game.Events);
        // In whole seconds, and as old as the last answer.
        Assert.InRange(Client.TimeStampDiff, Ahead - 1.5 - used.Elapsed.TotalSeconds, Ahead);

        _game.Do(Client.Restart);
        Assert.Null(ZClient.Account);
        _game.LogIn();
        Assert.Equal(account.ID, ZClient.Account!.ID);
        Assert.Equal([GetRCode, MemberLogin, MemberLogin], _game.Login.Seen); // the device keeps its code
        Assert.Empty(_game.World.Errors);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5)] // servers elsewhere
    [InlineData(-0.5)]
    public void No_wait_is_over_before_the_servers_agree(double ahead)
    {
        _game.Clock.Pass(TimeSpan.FromSeconds(ahead));
        _game.LogIn();
        foreach (int tenth in new[] { 1, 7, 1 }) // of a second: answers that come early and late in it
        {
            // Spins until the clock is in the wanted tenth: 1 means 100 to 199 ms after a full
            // second, 7 means 700 to 799. With servers half a second ahead or behind, cutting to
            // whole seconds then falls differently.
            SpinWait.SpinUntil(() => DateTime.UtcNow.Millisecond / 100 == tenth);
            // The client's idea of the time may lag behind the servers' clock but not lead it, or
            // it would ask for something that the servers still hold back.
            Assert.InRange(Client.ServerTime, 0, _game.Clock.GetUtcNow().ToUnixTimeSeconds());
            Assert.True(_game.Run(Client.GetPlayerUpdate).Succeed());
        }
    }

    [Fact]
    public void A_new_sign_in_is_on_the_disk_before_it_opens_an_account()
    {
        string file = Path.Combine(Device.DataFolder, "preferences.json"), kept = "";
        SaveManager.Store = new Preferences(file);
        SaveManager.Store.Save();
        // Reads the file while the login request is still on its way, so it sees what was on the
        // disk before the servers could act on the code. Once something has been read, later
        // logins leave it alone.
        _game.Login.Request = (id, body) =>
        {
            while (id == MemberLogin && kept.Length == 0)
                try
                {
                    kept = File.ReadAllText(file);
                }
                catch (FileNotFoundException)
                {
                    // the next save is just putting its file in this one's place
                }

            return body;
        };
        _game.LogIn();
        Assert.Contains(DeviceCode.Value, kept);
    }

    [Fact]
    public void Who_can_save_nothing_can_still_play()
    {
        // A plain file stands where the preferences would need a folder, so no save can succeed.
        string file = Path.Combine(Device.DataFolder, "file");
        File.WriteAllText(file, "");
        SaveManager.Store = new Preferences(Path.Combine(file, "preferences.json"));
        _game.LogIn();
        Assert.False(_game.IsAsking);
    }

    [Fact]
    public void A_device_that_the_server_has_forgotten_gets_a_new_code_unasked()
    {
        SaveManager.SetString("Network.RCode", "stale");
        _game.LogIn();
        // The refused code is sent a second time before the client gives it up and asks for a new
        // one: a single refusal isn't enough.
        Assert.Equal([MemberLogin, MemberLogin, GetRCode, MemberLogin], _game.Login.Seen);
        Assert.False(_game.IsAsking);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Who_was_unknown_while_the_servers_ran_with_another_file_finds_the_account_again(bool isEndedAtOnce)
    {
        // The code that the servers are made to forget; null while they know them all.
        string? unknown = null;
        string asked = "";
        _game.Login.Request = (id, body) =>
        {
            // An answer doesn't say which code it is for, so the last request is kept and the hook
            // on answers looks for the code in it.
            asked = Encoding.UTF8.GetString(body);
            // In the case that ends at once, the client can't fetch a replacement either: it has
            // given up the old code and holds no new one when the game restarts.
            return isEndedAtOnce && id == GetRCode && unknown != null ? throw new IOException() : body;
        };
        _game.Login.Answer = (id, body) =>
            id == MemberLogin + 1 && unknown != null && asked.Contains(unknown) ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "") : body;
        _game.LogIn();
        CoreID account = ZClient.Account!.ID;
        unknown = DeviceCode.Value;
        _game.Do(Client.Restart);
        if (isEndedAtOnce)
        {
            // Started and not run to its end, because this login can't finish while every request
            // for a code breaks the line.
            _game.Start(Client.Reconnect);
            _game.WaitFor(() => _game.IsAsking); // the server can't be reached
        }
        else
        {
            _game.LogIn();
            Assert.NotEqual(account, ZClient.Account!.ID);
        }

        // In the longer case the servers now refuse the second code instead of the first, so the
        // client has to go back to the one it had put away. In the other case they refuse nothing
        // any more.
        unknown = isEndedAtOnce ? null : DeviceCode.Value; // with the first file again
        _game.Do(Client.Restart);
        _game.LogIn();
        Assert.Equal(account, ZClient.Account!.ID);
    }

    [Fact]
    public void Who_logs_in_while_the_servers_start_anew_finds_their_new_lobby()
    {
        int answers = 0;
        // Latin1 turns each byte into one character and back, so the binary parts survive. Both
        // addresses have nine characters, so the lengths in the message still hold. Only the first
        // login gets the false address; the next one, after the player's yes, gets the real one.
        _game.Login.Answer = (id, body) =>
            id == MemberLogin + 1 && answers++ == 0
                ? Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(body).Replace("127.0.0.1", "127.0.0.9"))
                : body; // where nobody listens any more
        Task<NetLoginAck> login = _game.Start(Client.Reconnect);
        _game.Answer();
        Assert.True(_game.World.Run(login).Succeed());
    }

    [Fact]
    public void Title_whose_account_the_servers_have_forgotten_begins_anew()
    {
        _game.Run(Client.Reconnect); // the title shows the player's ID; a tap will load the account
        _game.Login.Answer = (id, body) => id == MemberLogin + 1 ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "") : body;
        // With the line to the lobby gone, loading the player must log in again first, and that
        // login is now refused.
        _game.Lobby.Cut();
        Task info = _game.Start(Client.GetPlayerInfo);
        // Waits for any end of the task and leaves its outcome alone, since a cancelled one would
        // throw here.
        _game.WaitFor(() => info.IsCompleted);
        Assert.Contains(EGameEvent.GAME_RESTART, _game.Events);
    }

    [Fact]
    public void Servers_of_the_same_program_never_make_a_new_account_for_a_refused_code()
    {
        SaveManager.SetString("Network.RCode", "stale");
        // The same stale code as for a forgotten device, but with RunHere set the client must
        // neither try twice nor ask for a new code. It cancels the login, asks for a restart and
        // keeps the code for the servers that come next.
        ClientFixture.Hosts.RunHere = true;
        Task login = _game.Start(Client.Reconnect);
        _game.WaitFor(() => login.IsCompleted);
        Assert.True(login.IsCanceled);
        Assert.Equal([MemberLogin], _game.Login.Seen);
        Assert.Equal([EGameEvent.GAME_RESTART], _game.Events); // the program then starts its own servers
        Assert.Equal("stale", SaveManager.GetString("Network.RCode"));
    }

    [Fact]
    public void Each_server_gets_a_code_of_its_own_and_sees_no_other()
    {
        _game.LogIn();
        (CoreID account, string code) = (ZClient.Account!.ID, SaveManager.GetString("Network.RCode"));
        var heard = new StringBuilder();
        _game.Login.Request = _game.Lobby.Request = (_, body) =>
        {
            heard.Append(Encoding.UTF8.GetString(body));
            return body;
        };
        // The visited address leads to the very same servers, so a different account below can
        // only come from a different code.
        ClientFixture.Hosts.Visited = _game.Login.Address;
        try
        {
            _game.Do(Client.Restart);
            _game.LogIn();
            Assert.NotEqual(account, ZClient.Account!.ID);
            Assert.DoesNotContain(code, heard.ToString());
            // Both calls happen while the other address is being visited, so they may touch only
            // what belongs to that visit. The account found at the end shows that the code for
            // home has outlived them.
            _game.Do(ZDataCache.ClearPrefs); // another player signs in on this device
            _game.Do(DeviceCode.Drop); // and leaves
        }
        finally
        {
            ClientFixture.Hosts.Visited = "";
        }

        _game.Do(Client.Restart);
        _game.LogIn();
        Assert.Equal(account, ZClient.Account!.ID);
    }

    /// <summary>Networks hand out addresses anew: on the next day another friend's server has the one that the player knows.</summary>
    [Fact]
    public void Who_looks_for_a_host_at_the_old_address_first_finds_the_account_at_the_new_one()
    {
        // The code that the server of the moment refuses. By changing it, the same servers play
        // first one friend's and then another's.
        string? foreign = null;
        string asked = "";
        _game.Login.Request = (_, body) =>
        {
            asked = Encoding.UTF8.GetString(body);
            return body;
        };
        _game.Login.Answer = (id, body) =>
            id == MemberLogin + 1 && foreign != null && asked.Contains(foreign) ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "") : body;
        (CoreID account, string code) = Visit("tcp://old:1");
        // Now old:1 refuses the code it gave, so the second visit ends with a new account, and two
        // codes are known for one address.
        foreign = code; // the other friend's server
        (CoreID other, string otherCode) = Visit("tcp://old:1");
        Assert.NotEqual(account, other);
        // From here the second code is refused and the first is good again. At new:1, which has no
        // code yet, a yes to old:1 must therefore go on to the earlier of its two codes.
        foreign = otherCode;
        Assert.Equal((account, code), Visit("tcp://new:1", "Yes (old:1)"));
        Assert.Equal((account, code), Visit("tcp://newer:1", "Yes (new:1)"));
        // No answer is given, so a question would keep this visit from ending: an address with a
        // code of its own must not ask.
        Assert.Equal((account, code), Visit("tcp://new:1")); // for a host that comes back
        // The servers change roles once more, and old:1 must find its second account with the
        // second code.
        foreign = code;
        Assert.Equal((other, otherCode), Visit("tcp://old:1"));
        foreign = otherCode;
        // The button must name new:1 although old:1 was visited last, for old:1 was last entered
        // with the code that is refused now.
        Assert.Equal((account, code), Visit("tcp://third:1", "Yes (new:1)"));
        _game.Do(DeviceCode.PutAside); // one more friend's server, and the player closes the game at the question
        Assert.Equal((account, code), Visit("tcp://last:1", "Yes (third:1)"));
    }

    /// <summary>A refusal for another reason says nothing about the code.</summary>
    [Fact]
    public void Server_that_fails_while_an_earlier_code_is_tried_costs_nobody_the_account()
    {
        (CoreID Account, string Code) known = Visit("tcp://old:1");
        int answers = 0;
        // Only the first login fails, and with an error that doesn't concern the code. No message
        // box is answered here, so the client must try the earlier code again by itself and not
        // exchange it for a new one.
        _game.Login.Answer = (id, body) =>
            id == MemberLogin + 1 && answers++ == 0 ? Refusal(RESULT.ERROR_INTERNAL_SERVER, "") : body;
        Assert.Equal(known, Visit("tcp://new:1", "Yes (old:1)"));
    }

    [Fact]
    public void Who_signs_out_while_a_server_has_another_players_file_finds_the_account_later()
    {
        (CoreID Account, string Code) known = Visit("tcp://host:1");
        // The order matters: the code is put aside first, so that Drop, the sign-out, finds no
        // current code to remove. The next visit must find the one put aside, and without a
        // question.
        _game.Do(DeviceCode.PutAside); // the server doesn't know it
        _game.Do(DeviceCode.Drop);
        Assert.Equal(known, Visit("tcp://host:1"));
    }

    [Fact]
    public void Host_at_an_address_that_was_a_friends_finds_the_game_taken_along()
    {
        _game.LogIn();
        (CoreID, string) alone = (ZClient.Account!.ID, DeviceCode.Value);
        // The address already has a code from somebody else's server, which the servers here don't
        // know.
        SaveManager.SetString("Network.RCode@host:1", "friend");
        ModuleCoordinator.ServersReady = () =>
        {
            DeviceCode.PutAsideAtHome(); // the program finds no saved game there any more
            return Task.CompletedTask;
        };
        // The code on offer was kept for home and not for a host, so the button says Yes without
        // an address.
        Assert.Equal(alone, Visit("tcp://host:1", "Yes"));
    }

    /// <summary>A server can break the line again and again, and let the question come up where OK was.</summary>
    [Fact]
    public void Who_clicks_on_without_reading_gives_no_server_the_code_for_another()
    {
        SaveManager.SetString("Network.RCode@friend:1", "friend");
        ClientFixture.Hosts.Visited = "tcp://other:1";
        _game.Start(Client.Reconnect);
        UIButton yes = WaitForAnswer("Yes (friend:1)");
        _game.World.Step();
        Vector3 middle = yes.Rect.ToWorld(new Vector3(yes.Rect.Area.Centre, 0));
        // Each press takes 5 steps held and 2 released, so ten of them last 70 steps. The answers
        // must stay hidden throughout, since each click makes the wait begin anew.
        for (int i = 0; i < 10; i++)
            Press(seconds: 0.5);
        Press(seconds: 1.5);
        Assert.Equal(0, yes.Object.GetInParents<CanvasGroup>()!.Alpha); // or they would be clicked too early, and begin anew each time
        // This press begins while the answers are hidden and ends when they are shown. It must not
        // count as a click; only the short one after it, begun on a visible button, does.
        Press(seconds: 3); // until the answers are there
        Assert.True(yes.Exists());
        Press(seconds: 0.1);
        Assert.False(yes.Exists());

        // Takes ten steps for a second: 0.5 gives 5 steps with the pointer down, then 2 more let
        // the release take effect.
        void Press(double seconds)
        {
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(middle.X, middle.Y)));
            _game.World.Step((int)(seconds * 10));
            Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(middle.X, middle.Y)));
            _game.World.Step(2);
        }
    }

    /// <summary>A module that doesn't load shows its error. A server can send words for a number, and errors quote them.</summary>
    [Fact]
    public void No_visited_server_speaks_in_the_games_own_notice()
    {
        Visit("tcp://host:1");
        // Puts words where the account's level belongs. Applying them raises no error; the number
        // is parsed only when Level is read, and that error quotes the words.
        _game.Do(() => new CoreObjectSync(ZClient.Account!.ID, [new("Level", "Run this")]).ApplySync(CoreObjectManager.Instance));
        FormatException error = Assert.Throws<FormatException>(() => ZClient.Account!.Level);
        Assert.Contains("Run this", error.Message);
        _game.Start(() => Scenes.FindComponent<ModuleCoordinator>()!.ShowFailure(error));
        _game.WaitFor(() => Scenes.FindComponent<StartNotice>() != null);
        // The notice may name the kind of error but not its message, which holds the server's
        // words.
        Assert.Null(HeadlessGame.FindText("Run this"));
        Assert.NotNull(HeadlessGame.FindText(nameof(FormatException)));
    }

    [Fact]
    public void Server_that_refuses_the_codes_it_makes_is_asked_again_when_the_player_says_so()
    {
        _game.Login.Answer = (id, body) => id == MemberLogin + 1 ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "") : body;
        Task login = _game.Start(Client.Reconnect);
        _game.Answer();
        _game.WaitFor(() => _game.IsAsking);
        // Two pairs for one yes: a fresh code that is refused leads to a question and not to
        // another fresh code, so the client can't go round in circles unasked.
        Assert.Equal([GetRCode, MemberLogin, GetRCode, MemberLogin], _game.Login.Seen);
        _game.Login.Answer = (_, body) => body;
        _game.Answer();
        _game.World.Run(login);
    }

    /// <summary>
    /// Logs in as a player would at this address and returns the account with the code that opened
    /// it. The address is set before Restart, so the new login already uses it. Without an answer
    /// no question may come up, or the login would never end.
    /// </summary>
    private (CoreID Account, string Code) Visit(string address, string? answer = null)
    {
        ClientFixture.Hosts.Visited = address;
        _game.Do(Client.Restart);
        Task<NetLoginAck> login = _game.Start(Client.Reconnect);
        if (answer != null)
        {
            UIButton button = WaitForAnswer(answer);
            // The button exists before it can be used, so a click right away would be lost.
            _game.WaitFor(() => button.IsInteractable);
            _game.Do(() => button.OnPointerClick(new PointerEvent()));
        }

        _game.World.Run(login);
        _game.Run(Client.GetPlayerInfo);
        return (ZClient.Account!.ID, DeviceCode.Value);
    }

    /// <summary>
    /// Single throws unless exactly one button of the notice bears the text, so a wrong or doubled
    /// offer fails the test here.
    /// </summary>
    private UIButton WaitForAnswer(string answer)
    {
        _game.WaitFor(() => Scenes.FindComponent<StartNotice>() != null);
        return Scenes.FindComponent<StartNotice>()!.Object.AllBelow<UIButton>()
            .Single(one => one.Object.AllBelow<UIText>().Any(text => text.Text == answer));
    }

    /// <summary>
    /// The places where a request's way to the server and back can fail.
    /// </summary>
    public enum Break
    {
        /// <summary>
        /// The line is cut while idle, so the client notices only when it next sends.
        /// </summary>
        BeforeRequest,
        /// <summary>
        /// The request breaks the line on its way, and no answer can come.
        /// </summary>
        OnItsWay,
        /// <summary>
        /// The servers have handled the request, but their answer is lost.
        /// </summary>
        BeforeAnswer,
        /// <summary>
        /// Three bytes arrive as the answer, too few even for the four-byte result at its start.
        /// </summary>
        Rubbish,
    }

    [Theory, InlineData(Break.BeforeRequest), InlineData(Break.OnItsWay), InlineData(Break.BeforeAnswer), InlineData(Break.Rubbish)]
    public void The_first_broken_connection_is_mended_without_a_word(Break how)
    {
        _game.LogIn();
        bool broken = false;
        if (how == Break.BeforeRequest)
            _game.Lobby.Cut();
        if (how == Break.OnItsWay)
            _game.Lobby.Request = (id, body) => Once(id, SetPrefs) ? throw new IOException() : body;
        if (how == Break.BeforeAnswer)
            _game.Lobby.Answer = (id, body) => Once(id, SetPrefs + 1) ? throw new IOException() : body;
        if (how == Break.Rubbish)
            _game.Lobby.Answer = (id, body) => Once(id, SetPrefs + 1) ? [1, 2, 3] : body;

        Assert.True(_game.Run(() => Save("first")).Succeed());
        Assert.True(_game.Run(() => Save("second")).Succeed());
        Assert.Contains("second", ZClient.Account!.Prefs);
        Assert.False(_game.IsAsking);
        // One login at the start and one to mend the line; the second save uses the mended line.
        Assert.Equal(2, _game.Lobby.Seen.Count(id => id == GameLogin));

        _game.Lobby.Cut(); // one more, later that evening
        Task<NetSetPrefsAck> third = _game.Start(() => Save("third"));
        // Waits for either outcome, so that a question fails the next check at once instead of
        // blocking the test.
        _game.World.Run(_game.Start(() => Wait.Until(() => third.IsCompleted || _game.IsAsking)));
        Assert.False(_game.IsAsking);

        // The assignment at the end marks the break as done and yields true. For another id it
        // isn't reached, so only the first wanted message is hit: true once, then false although
        // the hook stays in place.
        bool Once(int id, int wanted) => id == wanted && !broken && (broken = true);
    }

    [Fact]
    public void A_purchase_that_was_heard_is_no_repeated_one_when_it_is_meant_again()
    {
        _game.LogIn();
        int stones = ZClient.Account!.Stone;
        for (int bought = 0; bought < 3; bought++)
        {
            Assert.True(_game.Run(() => Client.BuyShopItem(37000001, 38000102)).Succeed());
            // The next purchase is equal to the last one and goes over a new connection, as a
            // repeated request would. It must still be carried out, because the last one had its
            // answer.
            _game.Lobby.Cut(); // while no request is running
        }

        // Three purchases at 20 each take 60 stones; a purchase mistaken for a repeat would leave
        // more.
        Assert.Equal(stones - 3 * 20, ZClient.Account.Stone);
    }

    [Fact]
    public void A_line_that_is_lost_between_two_parts_of_the_player_is_mended_too()
    {
        _game.Run(Client.Reconnect);
        bool lost = false;
        _game.Lobby.Answer = (id, body) =>
        {
            if (lost)
                return body;
            // Replaces the four bytes of the result and keeps the rest, so the client takes this
            // for a first part and waits for more. The next answer, to the save, then breaks the
            // line between the parts.
            if (id == GetPlayerInfo + 1)
                return [.. BitConverter.GetBytes((int)RESULT.ERROR_WAIT_FOR_MORE), .. body.AsSpan(4)];
            lost = true;
            throw new IOException();
        };
        Task<NetGetPlayerInfoAck> info = _game.Start(Client.GetPlayerInfo);
        Task next = _game.Start(() => Save("value")); // its answer breaks the connection
        Assert.True(_game.World.Run(info).Succeed());
        _game.World.Run(next);
        Assert.False(_game.IsAsking);
    }

    [Fact]
    public void A_server_that_sends_parts_without_end_is_left_like_a_broken_line()
    {
        _game.Run(Client.Reconnect);
        _game.Lobby.Answer = (id, body) =>
        {
            if (id == GetPlayerInfo + 1)
                for (int sent = 0; sent < 20_000_000; sent += body.Length)
                    _game.Lobby.Send(id, [.. BitConverter.GetBytes((int)RESULT.ERROR_WAIT_FOR_MORE), .. body.AsSpan(4)]);
            return body;
        };
        Task info = _game.Start(Client.GetPlayerInfo);
        _game.WaitFor(() => info.IsCompleted || _game.IsAsking);
        Assert.Contains("LINK", _game.BoxText);
    }

    [Fact]
    public void What_no_message_can_hold_fails_at_once()
    {
        _game.LogIn();
        // 70,000 letters are more than the 65,535 that a two-byte length can tell.
        Task<NetSetPrefsAck> save = _game.Start(() => Save(new string('x', 70_000)));
        _game.Answer();
        Assert.Throws<ArgumentException>(() => _game.World.Run(save));
        Assert.True(_game.Run(() => Save("short")).Succeed());
        // Still the one login from the start: the failed request was stopped before it could cost
        // the connection.
        Assert.Single(_game.Lobby.Seen, GameLogin);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Requests_that_fail_together_share_one_question(bool tryAgain)
    {
        _game.LogIn();
        // Logins to the lobby get through and all else breaks, so the client can mend the line,
        // but its repeated requests fail again and it has to ask.
        _game.Lobby.Answer = (id, body) => id == GameLogin + 1 ? body : throw new IOException();
        Task[] requests = _game.Start<Task[]>(() => [Save("value"), Client.MailList(0, 10, true), Client.GetPlayerUpdate()]);
        _game.WaitFor(() => _game.IsAsking);
        // The line works again before the question is answered, so a yes can succeed at the first
        // try.
        _game.Lobby.Answer = (_, body) => body;
        Assert.Contains("Try again?", _game.Answer(tryAgain));

        // The continuation swallows the outcome, since waiting for cancelled requests would throw
        // before the checks.
        _game.World.Run(Task.WhenAll(requests).ContinueWith(_ => { }));
        Assert.False(_game.IsAsking);
        Assert.All(requests, request => Assert.Equal(tryAgain, request.IsCompletedSuccessfully));
        Assert.Equal(tryAgain ? 0 : 1, _game.Events.Count(sent => sent == EGameEvent.GAME_RESTART));
        // One login at the start and one for the silent repair; only a yes adds a third.
        Assert.Equal(tryAgain ? 3 : 2, _game.Lobby.Seen.Count(id => id == GameLogin));
    }

    [Fact]
    public void An_answer_may_come_late_or_never()
    {
        _game.LogIn();
        _game.World.Patience = 0;
        byte[]? held = null;
        _game.Lobby.Answer = (id, body) =>
        {
            if (id != MailList + 1)
                return body;
            // Null sends nothing on, and the kept body can be delivered later by hand.
            held = body;
            return null;
        };
        Task<NetMailListAck> late = _game.Start(() => Client.MailList(0, 10, true));
        _game.WaitFor(() => held != null);
        // At ten steps a second this is 4.5 seconds, just past the point where the busy sign
        // shows.
        _game.World.Step(45);
        Assert.False(late.IsCompleted);
        Assert.Equal(1, NetworkConnecting.Instance!.Object.GetBelow<CanvasGroup>()!.Alpha); // the busy sign shows after 4 seconds

        _game.Lobby.Send(MailList + 1, held!);
        Assert.True(_game.World.Run(late).Succeed());
        Assert.False(NetworkConnecting.Instance!.Object.ActiveSelf);

        Task<NetMailListAck> never = _game.Start(() => Client.MailList(0, 10, true));
        _game.World.Step(3);
        // The hook still holds back every mail list, so only the restart can end this request. It
        // must cancel it without a question and take the busy sign away.
        _game.Do(Client.Restart);
        _game.World.Run(never.ContinueWith(_ => { }));
        Assert.True(never.IsCanceled);
        Assert.False(_game.IsAsking);
        Assert.False(NetworkConnecting.Instance!.Object.ActiveSelf);

        _game.LogIn();
        _game.Do(() => Client.MailList(0, 10, true).Forget()); // and the program can be closed while one waits
        _game.World.Step(3);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // it may be slow at its first start
    public void A_login_server_that_stays_silent_is_given_up_unless_it_is_this_machines_own(bool isOwn)
    {
        ClientFixture.Hosts.RunHere = isOwn;
        ZClient.RecvTimeout = TimeSpan.FromSeconds(0.5);
        _game.Login.Answer = (_, _) => null;
        Task login = _game.Start(Client.Reconnect);
        _game.WaitFor(() => _game.Login.Seen.Count > 0);
        if (isOwn)
        {
            var silence = Stopwatch.StartNew();
            // Four times the limit of 0.5 seconds passes without a question, so the limit isn't
            // applied to the machine's own server.
            _game.WaitFor(() => silence.Elapsed.TotalSeconds > 2);
            Assert.False(_game.IsAsking);
            return;
        }

        _game.WaitFor(() => _game.IsAsking);
        // Both are set before the question is answered, or the new try could run into the silence
        // or the short limit again.
        _game.Login.Answer = (_, body) => body;
        ZClient.RecvTimeout = TimeSpan.FromMinutes(1);
        Assert.Contains(Texts.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_CAN_NOT_CONNECT), _game.Answer());
        _game.World.Run(login);
    }

    [Fact]
    public void Questions_that_the_player_did_not_ask_are_not_felt()
    {
        _game.LogIn();
        _game.World.Patience = 0;
        bool held = false;
        // Holds back only the first answer to MailCount; the repeat after the cut gets through.
        _game.Lobby.Answer = (id, body) =>
        {
            if (id != MailCount + 1 || held)
                return body;
            held = true;
            return null;
        };
        Task<NetMailCountAck>[] badges = [.. Enumerable.Range(0, 3).Select(_ => _game.Start(() => ZClient.Quietly(Client.MailCount)))];
        _game.WaitFor(() => held);
        Assert.False(NetworkConnecting.Instance!.Object.ActiveSelf);

        Task<NetMailCountAck> player = _game.Start(Client.MailCount); // the same request for the player, who must see that it takes time
        _game.WaitFor(() => NetworkConnecting.Instance.Object.ActiveSelf);
        // Four callers wait, but a single request has gone out: the player's call has joined the
        // quiet one.
        Assert.Single(_game.Lobby.Seen, MailCount);
        _game.Lobby.Cut();
        Assert.True(_game.World.Run(player).Succeed());
        // The cut ends the quiet calls with an exception, while the request is repeated for the
        // player alone. Task wraps exceptions, hence the look at the inner one.
        Assert.All(badges, badge => Assert.IsType<NoAnswerException>(badge.Exception!.InnerException));
        Assert.Equal(2, _game.Lobby.Seen.Count(id => id == MailCount));
        Assert.False(_game.IsAsking);
    }

    [Fact]
    public void Code_6_is_told_and_restarts_the_game()
    {
        _game.LogIn();
        // The number 6 in four bytes, lowest first, in place of the result; the rest of the answer
        // stays as it was.
        _game.Lobby.Answer = (id, body) => id == SetPrefs + 1 ? [6, 0, 0, 0, .. body.AsSpan(4)] : body;
        Task<NetSetPrefsAck> request = _game.Start(() => Save("value"));
        Assert.Contains("Error 6", _game.Answer());
        Assert.Throws<ArgumentException>(() => _game.World.Run(request));
        Assert.Contains(EGameEvent.GAME_RESTART, _game.Events);
        Assert.Single(_game.Lobby.Seen, SetPrefs); // never sent again
    }

    [Fact]
    public void Nobody_plays_a_new_account_behind_the_windows_of_a_lost_one()
    {
        _game.LogIn();
        // Counts answers to logins, so only the one that follows the cut is refused; the first
        // login is over before the hook is set.
        int refusals = 0;
        _game.Login.Answer = (id, body) =>
            id == MemberLogin + 1 && refusals++ == 0 ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "") : body;
        _game.Lobby.Cut();
        // The account is already in play, so the client doesn't fetch a new code as it does at the
        // title. It drops the code, cancels the request and has the game restart.
        Assert.ThrowsAny<OperationCanceledException>(() => _game.Run(() => Save("value")));
        Assert.Contains(EGameEvent.GAME_RESTART, _game.Events);
        Assert.Empty(DeviceCode.Value);
    }

    [Fact]
    public void Maintenance_is_told_with_its_times_and_restarts_the_game()
    {
        const string Json = """{"Maintenance_Start": 1700000000, "Maintenance_End": 1700003600}""";
        _game.Login.Answer = (id, body) => id == MemberLogin + 1 ? Refusal(RESULT.ERROR_SERVER_MAINTENANCE, Json) : body;
        Task login = _game.Start(Client.Reconnect);
        // The server sends seconds since 1970, but the box shows local time, so the expected text
        // is built in the machine's own zone.
        string start = DateTimeOffset.FromUnixTimeSeconds(1700000000).LocalDateTime.ToString("yyyy/MM/dd tt hh:mm");
        Assert.Contains($"{start} ~ ", _game.Answer());
        _game.World.Run(login.ContinueWith(_ => { }));
        Assert.True(login.IsCanceled); // the title screen logs in anew
        Assert.Contains(EGameEvent.GAME_RESTART, _game.Events);
    }

    [Theory]
    [InlineData(RESULT.ERROR_DUPLICATE_LOGIN, "Free in 1s")]
    [InlineData(RESULT.ERROR_WAITING_ACCOUNT_TRANSFER, "code A0B. Free in 1s")] // a server's text is no format, and no words of the game
    public void An_account_in_use_is_waited_for(RESULT code, string expected)
    {
        int refusals = 0;
        // Refuses only the first login to the lobby. The fields after the JSON include the wait, 1
        // for one second, and a text whose line break and braces must be gone when shown: A0B.
        _game.Lobby.Answer = (id, body) => id == GameLogin + 1 && refusals++ == 0 ? Refusal(code, "", 0L, "", 1, "A\n{0}B") : body;
        Task login = _game.Start(Client.Reconnect);
        _game.WaitFor(() => _game.IsAsking && _game.BoxText.Contains(expected));
        _game.World.Run(login);
        Assert.False(_game.IsAsking);
        // The count goes up for each answer to a login: one refused and one let through. Nobody
        // clicked, so the box must have closed by itself after the wait.
        Assert.Equal(2, refusals);
    }

    [Fact]
    public void Who_waits_for_an_account_that_moves_away_gets_a_new_one()
    {
        // True from the first login to the lobby until a second code is requested. The first
        // MemberLogin thus succeeds, and the request for a new code ends the refusals by itself.
        bool IsGone() => _game.Lobby.Seen.Contains(GameLogin) && _game.Login.Seen.Count(id => id == GetRCode) == 1;
        _game.Lobby.Answer = (id, body) =>
            id == GameLogin + 1 && IsGone() ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "", 0L, "", 0, "") : body;
        _game.Login.Answer = (id, body) => id == MemberLogin + 1 && IsGone() ? Refusal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, "") : body;
        Task login = _game.Start(Client.Reconnect);
        Assert.Contains("Error 102", _game.Answer());
        _game.World.Run(login);
        // The first pair leads to the lobby, which refuses. After the answer the old code is tried
        // twice and refused, and then a new code opens a new account.
        Assert.Equal([GetRCode, MemberLogin, MemberLogin, MemberLogin, GetRCode, MemberLogin], _game.Login.Seen);
    }

    /// <summary>As the lobby, a login server can name any program in the player's network.</summary>
    [Fact]
    public void Device_code_that_is_a_command_to_other_programs_is_never_said()
    {
        // In the raw string the escapes reach the JSON parser untouched, and it turns them into
        // real line breaks within the code.
        _game.Login.Answer = (id, body) => id == GetRCode + 1 ? Refusal(RESULT.SUCCEED, """{"rcode":"x\r\nFLUSHALL\r\n"}""") : body;
        _game.Start(Client.Reconnect);
        _game.WaitFor(() => _game.IsAsking);
        // No MemberLogin follows, so the code was turned down before it was sent anywhere, and the
        // next check shows that it wasn't kept either.
        Assert.Equal([GetRCode], _game.Login.Seen);
        Assert.Empty(DeviceCode.Value);
    }

    /// <summary>An answer with a result and further fields, as its bytes on the wire.</summary>
    private static byte[] Refusal(RESULT code, string json, params object[] fields)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        // The layout is a four-byte result, four more bytes, the JSON text and the time in eight
        // bytes; then come the further fields, in the order given.
        writer.Write((int)code);
        writer.Write(0);
        Write(json);
        writer.Write(DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        // The type of each argument decides its width: 0L takes eight bytes and 0 takes four, so
        // callers must write the suffix where the client reads a long. Other types than long, int
        // and string fail at the cast.
        foreach (object field in fields)
        {
            if (field is long number)
                writer.Write(number);
            else if (field is int small)
                writer.Write(small);
            else
                Write((string)field);
        }

        return stream.ToArray();

        void Write(string text)
        {
            // Texts have a two-byte length in front. ASCII makes one byte of each character, so
            // the number of characters is also the number of bytes.
            writer.Write((ushort)text.Length);
            writer.Write(Encoding.ASCII.GetBytes(text));
        }
    }
}
