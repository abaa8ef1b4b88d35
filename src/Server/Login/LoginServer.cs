using System.Text.Json;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Login;

/// <summary>Gives devices their codes and tells them where the lobby is. Everything it says lies as JSON in the answer's head.</summary>
public sealed class LoginServer : IAsyncDisposable
{
    private readonly ServerListener _listener;

    internal LoginServer(int port, GameClock clock, Services services)
    {
        NetResult Result(RESULT code) => new(code, 0, "", clock.Now);
        var dispatcher = new RequestDispatcher<LoginSession>(services.All(typeof(ILoginHandler<,>)), Result, (_, _) => null, _ => RESULT.SUCCEED);
        _listener = new ServerListener(new CoreObjectManager(), (connection, token) => dispatcher.ServeAsync(new LoginSession(), connection, token), port);
    }

    public string Address => _listener.Address;

    public ValueTask DisposeAsync() => _listener.DisposeAsync();
}

/// <summary>Nothing is kept between two requests of a connection.</summary>
public sealed record LoginSession;

/// <summary>Marks what the login server handles.</summary>
public interface ILoginHandler<in TRequest, out TAck> : IRequestHandler<LoginSession, TRequest, TAck>;

/// <summary>Writes and reads the JSON of login requests.</summary>
internal static class LoginJson
{
    /// <summary>Null when the text is no object with these members.</summary>
    public static T? Read<T>(string json) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static string Write<T>(T value) => JsonSerializer.Serialize(value);
}
