using System.Buffers;
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Zentor.Networking;

namespace Zentor.Server.Tests;

/// <summary>One installation of the game: a device code, a connection and the player's state as the answers tell it.</summary>
internal sealed class Device(string address, string uid = "device") : IDisposable
{
    private static readonly Dictionary<Type, ServiceCall> _calls = ServiceCall.All.ToDictionary(call => call.Request);
    private static readonly NetHeader _header = new(103, 0, "");

    private TcpClient? _lobby;
    private int _heard; // on the last connection that brought any answer
    private bool _isNew;

    public string Code { get; set; } = "";

    /// <summary>The login server's.</summary>
    public string Address { get; set; } = address;

    public string Uid => uid;

    public string Language { get; init; } = "en_us";

    /// <summary>A loopback address other than the servers', which makes it another machine for them.</summary>
    public string? At { get; init; }

    /// <summary>Whether it says how many answers have arrived, as the game does. Other clients don't.</summary>
    public bool Counts { get; set; } = true;

    public long Number { get; } = Random.Shared.Next(1, int.MaxValue);

    public long AccountID { get; private set; }

    public string? LobbyAddress { get; private set; }

    public CoreObjectManager Store { get; private set; } = NewStore();

    public Account Account => Store.getCoreObject<Account>(Networking.Account.Category, AccountID)!;

    public NetHeader Header => _header;

    public void Dispose() => _lobby?.Dispose();

    /// <summary>Logs in at both servers and loads the player's data.</summary>
    public Device Enter()
    {
        NetLoginAck login = Login();
        Assert.Equal(RESULT.SUCCEED, login.Result.ResponseCode);
        Assert.Equal(RESULT.SUCCEED, Load());
        return this;
    }

    /// <summary>Gets a device code if it has none, then logs in at both servers.</summary>
    public NetLoginAck Login(string socialID = "")
    {
        using (TcpClient login = Connect(Address))
        {
            if (Code.Length == 0)
                Code = Json(Ask<NetGetRCode, NetGetRCodeAck>(login,
                    new(103, 0, $$"""{"uid":"{{uid}}","ip":"","platform":"android"}""")).Result)["rcode"];
            NetResult member = Ask<NetMemberLogin, NetMemberLoginAck>(login,
                new(103, 0, $$"""{"rcode":"{{Code}}","uid":"{{uid}}","ip":"","platform":"android"}""")).Result;
            if (member.ResponseCode != RESULT.SUCCEED)
                return new NetLoginAck(member, 0, "", 0, "");
            LobbyAddress = Json(member)["lobbyurl"];
        }

        _lobby?.Dispose();
        _lobby = Connect(LobbyAddress);
        string count = Counts ? $""" "ClientNumber":{Number},"AnswersHeard":{_heard},""" : "";
        _isNew = true;
        NetLoginAck ack = Ask<NetLogin, NetLoginAck>(
            new(_header with { JsonData = $$"""{{{count}}"language":"{{Language}}"}""" }, Code, uid, socialID, false));
        AccountID = ack.AccId;
        return ack;
    }

    /// <summary>Forgets all state and asks for it anew.</summary>
    public RESULT Load()
    {
        Store = NewStore();
        RESULT code = Ask<NetGetPlayerInfo, NetGetPlayerInfoAck>(new(_header, AccountID, 0, "")).Result.ResponseCode;
        while (code == RESULT.ERROR_WAIT_FOR_MORE)
            code = Read<NetGetPlayerInfoAck>(_lobby!, 202).Result.ResponseCode;
        return code;
    }

    public TAck Ask<TRequest, TAck>(TRequest request) => Ask<TRequest, TAck>(_lobby!, request);

    /// <summary>Begins a transfer and returns the code to type on another device.</summary>
    public string AskForTransfer()
    {
        static byte[] Scramble(string text) => [.. text.Select((letter, i) => (byte)(letter ^ "Zntr"[i % 4]))];
        byte[] code = Ask<NetApplyAccountTransfer, NetApplyAccountTransferAck>(
            new(_header, Scramble($"{AccountID}"), Scramble(Code), Scramble("model"))).TransferCode;
        return Encoding.ASCII.GetString(Scramble(Encoding.ASCII.GetString(code)));
    }

    /// <summary>Any request with any content.</summary>
    public RESULT AskRaw(ServiceCall call, byte[] content)
    {
        Span<byte> header = stackalloc byte[4];
        BinaryPrimitives.WriteUInt16LittleEndian(header, (ushort)(content.Length + 2));
        BinaryPrimitives.WriteInt16LittleEndian(header[2..], (short)call.RequestID);
        _lobby!.GetStream().Write([.. header, .. content]);
        return ReadBody(_lobby!, call.AckID) is { Length: >= 4 } answer
            ? (RESULT)BinaryPrimitives.ReadInt32LittleEndian(answer) : RESULT.SUCCEED;
    }

    /// <summary>Without waiting for the answer, which is lost with the connection.</summary>
    public void Send<TRequest>(TRequest request) => Send(_lobby!, request);

    /// <summary>Sends a request and leaves before the answer.</summary>
    public void SendAndLeave<TRequest>(TRequest request)
    {
        Send(_lobby!, request);
        _lobby!.Dispose();
    }

    /// <summary>
    /// Ends the connection and waits until the server has noticed. If the next login came first, the server couldn't tell how long
    /// this connection stood.
    /// </summary>
    public void Leave()
    {
        using NetworkStream answers = _lobby!.GetStream();
        _lobby.Client.Shutdown(SocketShutdown.Send);
        answers.CopyTo(Stream.Null); // nobody hears them
    }

    private static CoreObjectManager NewStore()
    {
        var store = new CoreObjectManager();
        store.MigrateFactory<MigrateCoreObject>();
        Assert.True(store.loadBinary(CoreObjectFile.Build()));
        return store;
    }

    private TcpClient Connect(string address)
    {
        var uri = new Uri(address);
        TcpClient client = At == null ? new TcpClient() : new TcpClient(IPEndPoint.Parse(At));
        client.Connect(uri.Host, uri.Port);
        client.NoDelay = true;
        client.ReceiveTimeout = 120_000;
        return client;
    }

    private static Dictionary<string, string> Json(NetResult result) =>
        result.ResponseCode == RESULT.SUCCEED
            ? JsonSerializer.Deserialize<Dictionary<string, string>>(result.JsonData)!
            : throw new InvalidDataException(result.ResponseCode.ToString());

    private TAck Ask<TRequest, TAck>(TcpClient peer, TRequest request)
    {
        Send(peer, request);
        return Read<TAck>(peer, _calls[typeof(TRequest)].AckID);
    }

    private void Send<TRequest>(TcpClient peer, TRequest request)
    {
        var body = new ArrayBufferWriter<byte>();
        var writer = new WireWriter(Store);
        writer.Open(body);
        writer.Write((ushort)0); // the length, known below
        writer.Write((short)_calls[typeof(TRequest)].RequestID);
        WireCodec<TRequest>.Write(writer, request);
        writer.Close();
        byte[] frame = body.WrittenSpan.ToArray();
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)(frame.Length - 2));
        peer.GetStream().Write(frame);
    }

    private TAck Read<TAck>(TcpClient peer, int id)
    {
        WireCodec<TAck>.Read(new WireReader(Store, ReadBody(peer, id)), out TAck ack);
        return ack;
    }

    private byte[] ReadBody(TcpClient peer, int id)
    {
        byte[] header = new byte[4];
        peer.GetStream().ReadExactly(header);
        byte[] body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(header) - 2];
        peer.GetStream().ReadExactly(body);
        Assert.Equal(id, BinaryPrimitives.ReadInt16LittleEndian(header.AsSpan(2)));
        if (peer == _lobby)
        {
            _heard = _isNew ? 1 : _heard + 1;
            _isNew = false;
        }

        return body;
    }
}
