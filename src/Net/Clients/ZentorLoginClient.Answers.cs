/*
 * Leads each incoming login event to the stream of its ack type, and releases the waiting calls on
 * a cancel.
 */
namespace Zentor.Networking;

// Where answers meet the calls that wait for them: one stream for each type of answer.
public sealed partial class ZentorLoginClient
{
    private readonly TaskCompletionStream<NetGetRCodeAck> _completionStrm_6c = new();
    private readonly TaskCompletionStream<NetMemberLoginAck> _completionStrm_6e = new();
    private readonly TaskCompletionStream<NetCheckVersionAck> _completionStrm_72 = new();
    private readonly TaskCompletionStream<NetGetSocialInfoAck> _completionStrm_70 = new();

    protected override void ParseEvent(int eventId, WireReader reader)
    {
        // The cases are the field suffixes in decimal: 0x72 is 7 × 16 + 2 = 114. An id without a
        // case is passed over without an error.
        switch (eventId)
        {
            case 108: Deliver(_marshal_6c, reader, _completionStrm_6c); break;
            case 110: Deliver(_marshal_6e, reader, _completionStrm_6e); break;
            case 114: Deliver(_marshal_72, reader, _completionStrm_72); break;
            case 112: Deliver(_marshal_70, reader, _completionStrm_70); break;
        }
    }

    protected override void Cancel()
    {
        // Each stream needs its line here, or its callers would wait on after a cancel. Answers
        // kept for later are dropped too.
        _completionStrm_6c.TrySetCancel();
        _completionStrm_6e.TrySetCancel();
        _completionStrm_72.TrySetCancel();
        _completionStrm_70.TrySetCancel();
    }
}
