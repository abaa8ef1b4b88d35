namespace Zentor.Networking;

/// <summary>The calls of the login server. Their data travel as JSON in the header and in the result.</summary>
[ServiceClient]
public interface IZentorLoginClient
{
    Task<NetGetRCodeAck> GetRCode(NetGetRCode value);
    Task<NetMemberLoginAck> MemberLogin(NetMemberLogin value);
    Task<NetCheckVersionAck> CheckVersion(NetCheckVersion value);
    Task<NetGetSocialInfoAck> GetSocialInfo(NetGetSocialInfo value);
}
