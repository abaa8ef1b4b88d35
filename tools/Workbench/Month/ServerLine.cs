using System.Buffers;
using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text.Json;
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Workbench.Month;

/// <summary>
/// A player without the game: signs in as a new guest, sends requests one after
/// the other, and keeps the account's data from the answers.
/// </summary>
internal sealed class ServerLine : IDisposable
{
    private const string Device = "month";

    private static readonly Dictionary<Type, ServiceCall> _calls = ServiceCall.All.ToDictionary(call => call.Request);

    private readonly TcpClient _lobby;
    private readonly long _account;
    private readonly string _code;

    public ServerLine(string address)
    {
        Store.MigrateFactory<MigrateCoreObject>();
        Store.loadBinary(CoreObjectFile.Build());
        string lobby;
        using (TcpClient login = Connect(address))
        {
            NetGetRCodeAck code = Ask<NetGetRCode, NetGetRCodeAck>(login,
                new(103, 0, $$"""{"uid":"{{Device}}","ip":"","platform":"desktop"}"""));
            _code = Value(code.Result, "rcode");
            NetMemberLoginAck member = Ask<NetMemberLogin, NetMemberLoginAck>(login,
                new(103, 0, $$"""{"rcode":"{{_code}}","uid":"month","ip":"","platform":"desktop"}"""));
            lobby = Value(member.Result, "lobbyurl");
        }

        _lobby = Connect(lobby);
        _account = Ask<NetLogin, NetLoginAck>(new(Header, _code, Device, "", false)).AccId;
        RESULT state = Ask<NetGetPlayerInfo, NetGetPlayerInfoAck>(new(Header, _account, 0, "")).Result.ResponseCode;
        while (state == RESULT.ERROR_WAIT_FOR_MORE)
            state = Read<NetGetPlayerInfoAck>(_lobby, _calls[typeof(NetGetPlayerInfo)].AckID).Result.ResponseCode;
    }

    public CoreObjectManager Store { get; } = CoreObjectManager.Instance; // the game's rules look there

    public NetHeader Header { get; } = new(103, 0, "");

    public Account Account => Store.getCoreObject<Account>(Account.Category, _account)!;

    public IEnumerable<T> All<T>(IReadOnlyList<CoreID>? ids) where T : CoreObject =>
        (ids ?? []).Select(id => Store.getCoreObject(id)).OfType<T>();

    public TAck Ask<TRequest, TAck>(TRequest request) => Ask<TRequest, TAck>(_lobby, request);

    /// <returns>Whether the servers agreed.</returns>
    public bool Try<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult =>
        Ask<TRequest, TAck>(request).Result.ResponseCode == RESULT.SUCCEED;

    /// <summary>Writes what the game needs to sign in as this player.</summary>
    public void HandOver(string folder, Preferences preferences)
    {
        File.WriteAllText(Path.Combine(folder, "device"), Device);
        preferences.Set(ZDefine.KEY_NETWORK_RCODE, _code);
        preferences.Set(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID, Account.ShowID);
        preferences.Set(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID, $"{_account}");
        preferences.Set(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, "None"); // a guest
    }

    public void Dispose() => _lobby.Dispose();

    private static TcpClient Connect(string address)
    {
        var uri = new Uri(address);
        return new TcpClient(uri.Host, uri.Port) { NoDelay = true, ReceiveTimeout = 20_000 };
    }

    private static string Value(NetResult result, string name) => result.ResponseCode == RESULT.SUCCEED
        ? JsonSerializer.Deserialize<Dictionary<string, string>>(result.JsonData)![name]
        : throw new CommandException($"the login server says {result.ResponseCode}");

    private TAck Ask<TRequest, TAck>(TcpClient peer, TRequest request)
    {
        ServiceCall call = _calls[typeof(TRequest)];
        var body = new ArrayBufferWriter<byte>();
        var writer = new WireWriter(Store);
        writer.Open(body);
        writer.Write((ushort)0); // the length, known below
        writer.Write((short)call.RequestID);
        WireCodec<TRequest>.Write(writer, request);
        writer.Close();
        byte[] frame = body.WrittenSpan.ToArray();
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)(frame.Length - 2));
        peer.GetStream().Write(frame);
        return Read<TAck>(peer, call.AckID);
    }

    private TAck Read<TAck>(TcpClient peer, int id)
    {
        byte[] header = new byte[4];
        peer.GetStream().ReadExactly(header);
        byte[] body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(header) - 2];
        peer.GetStream().ReadExactly(body);
        if (BinaryPrimitives.ReadInt16LittleEndian(header.AsSpan(2)) != id)
            throw new CommandException($"the servers answered something else than {typeof(TAck).Name}");
        WireCodec<TAck>.Read(new WireReader(Store, body), out TAck ack);
        return ack;
    }
}
