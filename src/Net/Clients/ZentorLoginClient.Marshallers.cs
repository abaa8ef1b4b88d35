/*
 * Holds one marshaller from WireCodec for each login message, static and so shared by all
 * instances; ParseEvent reads incoming answers with those of the acks.
 */
namespace Zentor.Networking;

// How each message becomes bytes and back. The fields end in the event id in hexadecimal.
public sealed partial class ZentorLoginClient
{
    /// <summary>
    /// An ack's id is that of its request plus one: _marshal_6b stands for 107 and _marshal_6c for
    /// 108.
    /// </summary>
    private static readonly Marshaller<NetGetRCodeAck> _marshal_6c = WireCodec<NetGetRCodeAck>.Marshaller;
    private static readonly Marshaller<NetGetRCode> _marshal_6b = WireCodec<NetGetRCode>.Marshaller;
    private static readonly Marshaller<NetMemberLoginAck> _marshal_6e = WireCodec<NetMemberLoginAck>.Marshaller;
    private static readonly Marshaller<NetMemberLogin> _marshal_6d = WireCodec<NetMemberLogin>.Marshaller;
    private static readonly Marshaller<NetCheckVersionAck> _marshal_72 = WireCodec<NetCheckVersionAck>.Marshaller;
    private static readonly Marshaller<NetCheckVersion> _marshal_71 = WireCodec<NetCheckVersion>.Marshaller;
    private static readonly Marshaller<NetGetSocialInfoAck> _marshal_70 = WireCodec<NetGetSocialInfoAck>.Marshaller;
    private static readonly Marshaller<NetGetSocialInfo> _marshal_6f = WireCodec<NetGetSocialInfo>.Marshaller;
}
