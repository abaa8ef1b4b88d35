/*
 * Carries four exchanges whose requests all have the same shape. They spell out the three fields
 * of NetHeader, in the same order, instead of nesting one. The answers hold nothing but a
 * NetResult, so whatever they tell beyond the response code and the server's time has to travel in
 * its JsonData.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_GETRCODE)]
public readonly record struct NetGetRCode(ushort ProtocolVer, int Guid, string JsonData);

[EventIdentifier(NetEventID.EVTID_GETRCODE_ACK)]
public readonly record struct NetGetRCodeAck(NetResult responseResult) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Has the same fields as NetGetRCode but must stay a type of its own, because the event id is
/// attached to the type.
/// </summary>
[EventIdentifier(NetEventID.EVTID_MEMBERLOGIN)]
public readonly record struct NetMemberLogin(ushort ProtocolVer, int Guid, string JsonData);

[EventIdentifier(NetEventID.EVTID_MEMBERLOGIN_ACK)]
public readonly record struct NetMemberLoginAck(NetResult responseResult) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_CHECK_VERSION)]
public readonly record struct NetCheckVersion(ushort ProtocolVer, int Guid, string JsonData);

[EventIdentifier(NetEventID.EVTID_CHECK_VERSION_ACK)]
public readonly record struct NetCheckVersionAck(NetResult responseResult) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GET_SOCIALID_INFO)]
public readonly record struct NetGetSocialInfo(ushort ProtocolVer, int Guid, string JsonData);

[EventIdentifier(NetEventID.EVTID_GET_SOCIALID_INFO_ACK)]
public readonly record struct NetGetSocialInfoAck(NetResult responseResult) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}
