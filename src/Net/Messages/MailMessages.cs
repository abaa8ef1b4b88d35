/*
 * Carries the messages for counting, paging through and collecting an account's mail. NetMailList
 * asks for a page by Offset and Count and gets MailContent entries, whose MailID values
 * NetReceiveMail sends back to collect several mails at once. The answer to that lists the
 * attachments by mail and reports changed objects in CoSync, which counting and listing don't
 * have.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_MAILCOUNT)]
public readonly record struct NetMailCount(NetHeader header, long Account);

[EventIdentifier(NetEventID.EVTID_MAILCOUNT_ACK)]
public readonly record struct NetMailCountAck(
    NetResult responseResult,
    long Account,
    ushort NewCount,
    ushort TotalCount) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Offset and Count are ushort, so an unchecked cast from a larger int wraps silently: 65536
/// becomes 0.
/// </summary>
[EventIdentifier(NetEventID.EVTID_MAILLIST)]
public readonly record struct NetMailList(NetHeader header, long Account, ushort Offset, ushort Count, bool Ascending);

[EventIdentifier(NetEventID.EVTID_MAILLIST_ACK)]
public readonly record struct NetMailListAck(NetResult responseResult, long Account, MailContent[] Mails) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_RECEIVEMAIL)]
public readonly record struct NetReceiveMail(NetHeader header, long Account, long[] MailID);

[EventIdentifier(NetEventID.EVTID_RECEIVEMAIL_ACK)]
public readonly record struct NetReceiveMailAck(
    NetResult responseResult,
    long Account,
    RecvMailContent[] RecvMailContentList,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Both times are spans, not dates: with a ServerTS of 10000, a Timestamp of 3600 means that the
/// mail was sent at 6400. Test ExpireTime for 0 before counting down, or a mail that never expires
/// looks expired.
/// </summary>
public readonly record struct MailContent(
    long MailID,
    uint Timestamp, // seconds since it was sent
    string Title,
    string Message,
    MailAttachment[] Attachments,
    EMailType Type,
    uint ExpireTime); // seconds left; 0: never

public readonly record struct RecvMailContent(long MailID, MailAttachmentsArray[] MailAttachmentsArray);

/// <summary>
/// Ties one source attachment to a list, so a single attachment can stand for several entries.
/// </summary>
public readonly record struct MailAttachmentsArray(MailAttachment SourceMailAttachment, MailAttachment[] Attachments);

public readonly record struct MailAttachment(CoreID CID, int Number);

/// <summary>
/// EMT_MAX is one above the last kind, so a new kind takes 17 and moves it to 18.
/// </summary>
public enum EMailType
{
    EMT_UNKNOWN = 0,
    EMT_TOURNAMENT = 1,
    EMT_DAILY_REWARD = 2,
    EMT_ACTIVITY = 3,
    EMT_GMTOOL = 4,
    EMT_GACHA_DELIVERY = 5,
    EMT_RAID_REWARD = 6,
    EMT_REDEEM_CODE = 7,
    EMT_INVITE_CODE_ENTERED = 8,
    EMT_INVITE_CODE_SATISFIED = 9,
    EMT_VIP_START = 10,
    EMT_VIP_DAILY = 11,
    EMT_NOTICE = 12,
    EMT_ANNOUNCE = 13,
    EMT_LOGIN_REWARD = 14,
    EMT_NEWBIE_LOGIN_REWARD = 15,
    EMT_DEVICE_REWARD = 16,
    EMT_MAX = 17,
}
