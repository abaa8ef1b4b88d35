using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Login;

public sealed class MemberLoginHandler(Devices devices, GameClock clock, Gate gate, LobbyAddress lobby)
    : ILoginHandler<NetMemberLogin, NetMemberLoginAck>
{
    private sealed record Member(string? rcode, string? uid);

    private sealed record Answer(string lobbyurl);

    public NetMemberLoginAck Handle(LoginSession session, NetMemberLogin request)
    {
        // A code from another device, or from before the players' file was lost: the client asks for a new one.
        if (LoginJson.Read<Member>(request.JsonData) is not { rcode: { } code, uid: { } uid }
            || !gate.Alone(() => devices.Knows(code, uid)))
        {
            return new NetMemberLoginAck(new NetResult(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, 0, "", clock.Now));
        }

        return new NetMemberLoginAck(new NetResult(RESULT.SUCCEED, 0, LoginJson.Write(new Answer(lobby.Address)), clock.Now));
    }
}
