using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Login;

public sealed class GetRCodeHandler(Devices devices, GameClock clock, Gate gate) : ILoginHandler<NetGetRCode, NetGetRCodeAck>
{
    private const int LongestUid = 256;

    private sealed record Device(string? uid);

    private sealed record Answer(string rcode);

    public NetGetRCodeAck Handle(LoginSession session, NetGetRCode request)
    {
        if (LoginJson.Read<Device>(request.JsonData)?.uid is not { Length: <= LongestUid } uid)
            return new NetGetRCodeAck(new NetResult(RESULT.ERROR_GET_RCODE_FAILED, 0, "", clock.Now));
        string code = gate.Change(() => devices.Register(uid));
        return new NetGetRCodeAck(new NetResult(RESULT.SUCCEED, 0, LoginJson.Write(new Answer(code)), clock.Now));
    }
}
