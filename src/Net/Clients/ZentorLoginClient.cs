namespace Zentor.Networking;

/// <summary>The calls of the login server. Everything that is said travels as JSON in the header and in the result.</summary>
public sealed partial class ZentorLoginClient(Channel caller) : ClientBase(caller), IZentorLoginClient
{
    public Task<NetGetRCodeAck> GetRCode(NetGetRCode value) => Call(107, _marshal_6b, value, _completionStrm_6c);

    public Task<NetMemberLoginAck> MemberLogin(NetMemberLogin value) => Call(109, _marshal_6d, value, _completionStrm_6e);

    public Task<NetCheckVersionAck> CheckVersion(NetCheckVersion value) => Call(113, _marshal_71, value, _completionStrm_72);

    public Task<NetGetSocialInfoAck> GetSocialInfo(NetGetSocialInfo value) => Call(111, _marshal_6f, value, _completionStrm_70);
}
