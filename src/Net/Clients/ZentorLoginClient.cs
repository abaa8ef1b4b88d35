namespace Zentor.Networking;

/// <summary>The calls of the login server. Their data travel as JSON in the header and in the result.</summary>
public sealed class ZentorLoginClient(Channel caller) : ClientBase(caller), IZentorLoginClient
{
    public Task<NetGetRCodeAck> GetRCode(NetGetRCode value) => Call<NetGetRCode, NetGetRCodeAck>(value);
    public Task<NetMemberLoginAck> MemberLogin(NetMemberLogin value) => Call<NetMemberLogin, NetMemberLoginAck>(value);
    public Task<NetCheckVersionAck> CheckVersion(NetCheckVersion value) => Call<NetCheckVersion, NetCheckVersionAck>(value);
    public Task<NetGetSocialInfoAck> GetSocialInfo(NetGetSocialInfo value) => Call<NetGetSocialInfo, NetGetSocialInfoAck>(value);
}
