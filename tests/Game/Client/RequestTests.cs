/*
 * Drives ZClient through ClientFixture and checks both what it sends and what it keeps across
 * restarts. One test finds the request methods by reflection, fills their parameters with values
 * from Value, catches the sent bytes in the lobby's hooks and decodes them again to compare. The
 * others log in first and then follow a single story: a reward, a move to another machine, a
 * linked outside account. They share static state, such as ZClient.Account, Device.DataFolder and
 * QVFacebook.Service, so the order of log-in, restart and sign-in matters.
 */
using System.Reflection;
using System.Text.Json;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests;

public sealed class RequestTests : IDisposable
{
    /// <summary>Methods that do more than send one request.</summary>
    private static readonly string[] _others =
    [
        nameof(ZClient.Reconnect), nameof(ZClient.GetPlayerInfo), nameof(ZClient.BindSocialId), nameof(ZClient.ApplyAccountTransfer),
        nameof(ZClient.GetShops), nameof(ZClient.GetAllShops), nameof(ZClient.GetShop),
        nameof(ZClient.GetPlayerView), nameof(ZClient.GetServerTimeStamp),
    ];

    private readonly ClientFixture _game = new();
    /// <summary>
    /// Is never reset, so numbers go on rising from one method to the next within a test; the first
    /// value is 1001.
    /// </summary>
    private int _number;

    /// <summary>
    /// The service is static and would outlive the fixture, so it is taken back here for the tests
    /// that follow.
    /// </summary>
    public void Dispose()
    {
        _game.Dispose();
        QVFacebook.Service = null;
    }

    [Fact]
    public void Every_request_sends_what_it_was_given_and_bears_an_empty_answer()
    {
        // The hooks are set only after this, so that the requests of the log-in are neither
        // recorded nor altered.
        _game.LogIn();
        (int ID, byte[] Body) sent = (0, []);
        _game.Lobby.Request = (id, body) =>
        {
            if (sent.ID == 0) // reminders of a new rank's offers are asked for after it
                sent = (id, body);
            return body;
        };
        // Turn refusals into successes, so that the code after them runs, too.
        _game.Lobby.Answer = (_, body) => [0, 0, 0, 0, .. body.AsSpan(4)];

        // Takes methods declared on ZClient itself whose Task carries a network result. A plain
        // Task isn't generic and drops out; a name in _others takes out all overloads of that
        // name.
        MethodInfo[] methods = [.. typeof(ZClient).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(method =>
                method.ReturnType.IsGenericType && method.ReturnType.GetGenericArguments()[0].IsAssignableTo(typeof(IZentorNetworkResult)))
            .Where(method => !_others.Contains(method.Name))];
        // If the filter stopped matching, the loop would check nothing and still pass.
        Assert.True(methods.Length > 50);
        foreach (MethodInfo method in methods)
        {
            // ID 0 means that nothing has been recorded yet, so this lets the hook catch the first
            // request of the next method.
            sent = (0, []);
            object[] given = [.. method.GetParameters().Select(parameter => Value(parameter.ParameterType))];
            _game.World.Run(_game.Start(() => (Task)method.Invoke(_game.Client, given)!), what: method.Name);

            // Single throws unless exactly one service has the recorded ID.
            ServiceCall call = ServiceCall.All.Single(call => call.RequestID == sent.ID);
            Assert.Equal(method.ReturnType.GetGenericArguments()[0], call.Ack);
            // Reads the bytes back into a request object. Its fields are then listed in the order
            // of its longest constructor, without the first parameter, and as JSON, so that arrays
            // and objects compare by content instead of by reference.
            object request = WireCodec.Of(call.Request).ReadValue(new WireReader(CoreObjectManager.Instance, sent.Body));
            string[] fields = [.. call.Request.GetConstructors().MaxBy(made => made.GetParameters().Length)!.GetParameters().Skip(1)
                .Select(field => JsonSerializer.Serialize(call.Request.GetProperty(field.Name!)!.GetValue(request)))];
            // Value gives the same true and the same {} each time, so these two couldn't show a
            // swap and are left out.
            string[] expected = [.. given.Where(value => value is not (bool or JsonDocument))
                .Select(value => JsonSerializer.Serialize(value))];
            // Nothing given may be lost. With 1001 and "text 1002" given but only 1001 sent, the
            // filtered list is one shorter than the expected one and the check fails.
            Assert.True(expected.Where(fields.Contains).SequenceEqual(expected),
                $"{method.Name} was given {string.Join(" ", expected)} and sent {string.Join(" ", fields)}");
            // The order must hold as well: 1002 before 1001 fails, and so does a value that is
            // sent twice. Fields that the client fills in by itself match nothing given and are
            // passed over.
            Assert.True(fields.Where(expected.Contains).SequenceEqual(expected),
                $"{method.Name} sent {string.Join(" ", fields)} for {string.Join(" ", expected)}");
        }

        Assert.DoesNotContain(_game.World.Errors, error => !error.Contains("can't be read"));
    }

    [Fact]
    public void A_reward_is_announced_and_noted_with_where_it_came_from()
    {
        _game.LogIn();
        // Drops the events of the log-in, because the list is compared as a whole, with its order.
        _game.Events.Clear();
        Assert.True(_game.Run(() => _game.Client.GetLoginReward(true)).Succeed());
        Assert.Equal([EGameEvent.RESOURCE_CHANGED, EGameEvent.ITEM_ENTITY_CHANGED], _game.Events);
        // Has to come before the file is read, so that the notes are in it.
        QVAnalytics.Flush();
        string noted = File.ReadAllText(Path.Combine(Device.DataFolder, "analytics.jsonl"));
        Assert.Contains("\"Collected\"", noted);
        Assert.Contains("\"Daily_Login_Reward\"", noted);
        Assert.DoesNotContain("\"Used\"", noted);
    }

    [Fact]
    public void An_account_moves_to_another_machine()
    {
        _game.LogIn();
        CoreID account = ZClient.Account!.ID;
        string code = ZUtility.DecodingTransferCode(_game.Run(_game.Client.ApplyAccountTransfer).TransferCode);

        // A fresh folder and a fresh store take the place of the other machine. Both must be in
        // place before the restart, or the log-in would find the first account again.
        Device.DataFolder = Directory.CreateDirectory(Path.Combine(Device.DataFolder, "other")).FullName;
        SaveManager.Store = new Preferences();
        _game.Do(_game.Client.Restart);
        _game.LogIn();
        Assert.NotEqual(account, ZClient.Account!.ID);
        Assert.True(_game.Run(() => _game.Client.DoAccountTransfer(code)).Succeed());
        // The transfer shows in ZClient.Account only after another restart and log-in.
        _game.Do(_game.Client.Restart);
        _game.LogIn();
        Assert.Equal(account, ZClient.Account!.ID);
        Assert.DoesNotContain(code, string.Join("\n", _game.Lines));
    }

    [Fact]
    public void An_outside_account_is_bound_to_the_players_and_remembered()
    {
        // The fixture accepts the same token that the sign-in offers; the next test makes the two
        // differ.
        OfferSignIn(token: "proof");
        _game.SocialToken = "proof";
        Assert.Equal([AuthType.Facebook], QvSocialAuth.AvailableAuthTypes);
        Assert.Null(QvSocialAuth.AuthenticateWaitable(AuthType.None));
        Assert.False(QvSocialAuth.HasChosenSocialAuth());

        // Only Facebook is on offer, so asking for another kind ends in false, while None above
        // gives no awaitable at all.
        Assert.False(_game.World.Run(_game.Start(() => QvSocialAuth.AuthenticateWaitable(AuthType.HuaweiID)!.Task)));
        Assert.True(_game.World.Run(_game.Start(() => QvSocialAuth.AuthenticateWaitable(AuthType.Facebook)!.Task)));
        Assert.Equal(AuthType.Facebook, QvSocialAuth.GetLastAuthenticatedType());
        _game.LogIn();
        _game.WaitFor(() => ZClient.Account!.SocialID.Length > 0); // bound automatically once the account is loaded
        string social = QvSocialAuth.ActiveIdentification!.Value.UserID;
        ZClient.SocialInfoAckParam? found = _game.Run(() => _game.Client.GetSocialInfo(1, social));
        Assert.Equal(ZClient.Account!.ID.ID, found!.social_accid);

        // Without the remembered code, only the linked outside account can lead the log-in back to
        // the same player.
        SaveManager.DeleteKey(ZDefine.KEY_NETWORK_RCODE); // as on another device
        _game.Do(_game.Client.Restart);
        _game.LogIn();
        Assert.Equal(found.social_accid, ZClient.Account!.ID.ID);
        Assert.DoesNotContain("proof", string.Join("\n", _game.Lines));
        VisitAnotherServer();
        Assert.NotEqual(found.social_accid, ZClient.Account!.ID.ID); // it never got the proof

        Assert.True(_game.World.Run(_game.Start(() => QvSocialAuth.LogoutWaitable().Task)));
        Assert.Equal(AuthType.None, QvSocialAuth.GetLastAuthenticatedType());
        // Signing out counts as a choice, too: the last type is None again, but unlike at the
        // start a choice has been made.
        Assert.True(QvSocialAuth.HasChosenSocialAuth());
    }

    [Fact]
    public void Whoever_is_refused_a_link_does_not_pass_for_linked()
    {
        OfferSignIn(token: "forged");
        _game.SocialToken = "proof";
        // The sign-in itself succeeds with the forged token; the refusal comes only when the
        // account is to be linked.
        Assert.True(_game.World.Run(_game.Start(() => QvSocialAuth.AuthenticateWaitable(AuthType.Facebook)!.Task)));
        _game.LogIn();
        _game.Answer();
        _game.WaitFor(() => !QvSocialAuth.Authenticated); // so that signing out asks a second time
        Assert.Empty(ZClient.Account!.SocialID);
    }

    /// <summary>
    /// Restarts and logs in with the login server's address set as the visited host. The address is
    /// cleared even if that fails, so that later log-ins don't go there.
    /// </summary>
    private void VisitAnotherServer()
    {
        ServerHostsConfiguration hosts = Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;
        hosts.Visited = _game.Login.Address;
        try
        {
            _game.Do(_game.Client.Restart);
            _game.LogIn();
        }
        finally
        {
            hosts.Visited = "";
        }
    }

    private void OfferSignIn(string token)
    {
        _game.Do(() =>
        {
            // The service is set before the components are added, and the world is stepped
            // afterwards, before a caller asks which kinds are available.
            SceneObject sdk = SceneObject.Create("SDK");
            QVFacebook.Service = new TestAccount { Token = token };
            sdk.Add<QVFacebook>();
            sdk.Add<QvSocialAuth>();
        });
        _game.World.Step(20);
    }

    /// <summary>A different value each time, so that two that are swapped are seen.</summary>
    private object Value(Type type)
    {
        // A number is drawn on each call, also for a bool or a list that doesn't use it, so there
        // can be gaps. The cast to ushort keeps numbers distinct up to 65535. Other classes are
        // built through their longest constructor by calling Value for each parameter, so a type
        // that contains itself would never end.
        int number = 1000 + ++_number;
        return type == typeof(long) ? (long)number
            : type == typeof(int) ? number
            : type == typeof(ushort) ? (ushort)number
            : type == typeof(string) ? $"text {number}"
            : type == typeof(bool) ? true
            : type == typeof(CoreID) ? new CoreID("ItemEntity", number)
            : type == typeof(object) ? JsonDocument.Parse("{}")
            : type.IsEnum ? Enum.ToObject(type, 1)
            : type.IsArray ? Items(type.GetElementType()!)
            : type.IsGenericType ? Items(type.GetGenericArguments()[0])
            : Activator.CreateInstance(type, [.. type.GetConstructors().MaxBy(made => made.GetParameters().Length)!
                .GetParameters().Select(field => Value(field.ParameterType))])!;

        // Two elements show a swap within the list, too. The array also serves for generic
        // parameters, which works for interfaces such as IReadOnlyList but wouldn't for List.
        Array Items(Type item)
        {
            var items = Array.CreateInstance(item, 2);
            items.SetValue(Value(item), 0);
            items.SetValue(Value(item), 1);
            return items;
        }
    }
}
