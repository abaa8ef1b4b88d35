using System.Text;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

public sealed partial class ZClient
{
    /// <summary>
    /// Number of letters, from an answer of the last minute if there is one. Drop "MailCount" from the cache before the call when the
    /// number has changed.
    /// </summary>
    public async Task<NetMailCountAck> MailCount()
    {
        Log($"MailCount , AccountID: {_AccountID} ");
        NetMailCountAck ack = await TryAndCache(MailCache, () => Lobby.MailCount(new NetMailCount(GetHeader(), _AccountID)), false);
        Log($"MailCount().. NewCount={ack.NewCount} , TotalCount={ack.TotalCount} ");
        return ack;
    }

    public async Task<NetMailListAck> MailList(ushort _Offset, ushort _Count, bool _Ascending)
    {
        Log($"MailList , AccountID: {_AccountID} ");
        NetMailListAck ack = await Try(() => Lobby.MailList(new NetMailList(GetHeader(), _AccountID, _Offset, _Count, _Ascending)));
        if (ack.Succeed())
            Log($"MailList().. {string.Concat(ack.Mails.Select(mail => $" mail[{mail.MailID}:{mail.Title}] \n"))}");
        return ack;
    }

    /// <summary>Claims what is attached to these letters.</summary>
    public async Task<NetReceiveMailAck> ReceiveMail(IReadOnlyList<long> _MailID)
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"ReceiveMail , AccountID: {_AccountID} ");
        NetReceiveMailAck ack = await Try(() => Lobby.ReceiveMail(new NetReceiveMail(GetHeader(), _AccountID, [.. _MailID])));
        if (ack.Succeed())
        {
            var report = new StringBuilder();
            foreach (RecvMailContent mail in ack.RecvMailContentList)
            {
                report.Append($"================ \n[this mailID={mail.MailID}]....\n");
                foreach (MailAttachmentsArray attached in mail.MailAttachmentsArray)
                    foreach (MailAttachment received in attached.Attachments)
                        report.Append(
                            $"SourceMailAttachment [{attached.SourceMailAttachment.CID.CombinedID}]...[{received.CID.CombinedID}]\n");
                report.Append("================ \n");
            }

            Log($"ReceiveMail()...\n {report}");
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(QVAnalytics.CurrencyCollectSourceType.Mail, rcType: QVAnalytics.ResourceCollectSourceType.Mail);
        }

        return ack;
    }
}
