using System.Net;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Login;

public sealed class GetRCodeHandler(Devices devices, GameClock clock, Gate gate) : ILoginHandler<NetGetRCode, NetGetRCodeAck>
{
    private const int LongestUid = 256;

    /// <summary>
    /// Codes of a day for another address, which several machines may share. Each leads to a new account, and a program that went on and on
    /// would fill the disk.
    /// </summary>
    private const int MostEach = 100;

    private readonly Dictionary<IPAddress, int> _given = [];
    private long _day;

    private sealed record Device(string? uid);

    private sealed record Answer(string rcode);

    public NetGetRCodeAck Handle(LoginSession session, NetGetRCode request)
    {
        if (LoginJson.Read<Device>(request.JsonData)?.uid is not { Length: <= LongestUid } uid)
            return new NetGetRCodeAck(new NetResult(RESULT.ERROR_GET_RCODE_FAILED, 0, "", clock.Now));
        if (gate.Change(() => HasEnough(session.Caller) ? null : devices.Register(uid)) is not { } code)
            return new NetGetRCodeAck(new NetResult(RESULT.ERROR_OUT_OF_RANGE, 0, "", clock.Now));
        return new NetGetRCodeAck(new NetResult(RESULT.SUCCEED, 0, LoginJson.Write(new Answer(code)), clock.Now));
    }

    private bool HasEnough(IPAddress? caller)
    {
        if (_day != clock.Day)
            _given.Clear();
        _day = clock.Day;
        return caller != null && (_given[caller] = _given.GetValueOrDefault(caller) + 1) > MostEach;
    }
}
