/*
 * Hands over the items in a player's letters and stores in each letter what was received. That
 * record is what stops a second payout: Receive gives items only if it is missing, and otherwise
 * builds the same answer from it.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Claims the attachments of letters. For a letter claimed before it repeats the answer, which may have been lost.</summary>
public sealed class ReceiveMailHandler(Mailbox mails, Items items) : IPlayerHandler<NetReceiveMail, NetReceiveMailAck>
{
    private const int Most = 200;

    public RESULT Handle(Player player, NetReceiveMail request, ref NetReceiveMailAck ack)
    {
        if (request.Account != player.Id)
            return RESULT.ERROR_UNAUTHORIZED;
        if (request.MailID.Length > Most)
            return RESULT.ERROR_OUT_OF_RANGE;
        // Repeated ids must go first: each Find reads its own Letter, so a second copy would still
        // look unclaimed and be paid again. Ids that aren't found are skipped as long as one is.
        Mailbox.Letter[] letters = [.. request.MailID.Distinct().Select(id => mails.Find(player.Id, id)).OfType<Mailbox.Letter>()];
        if (letters.Length == 0 && request.MailID.Length > 0)
            return RESULT.ERROR_DATA_NOT_EXIST;

        ack = ack with { Account = player.Id, RecvMailContentList = [.. letters.Select(letter => Receive(player, letter))] };
        return RESULT.SUCCEED;
    }

    private RecvMailContent Receive(Player player, Mailbox.Letter letter)
    {
        // Only null means unclaimed; an empty array is a record, too.
        if (letter.Received is not { } received)
        {
            received = [.. letter.Attachments.Select(item => Give(player, item))];
            mails.Close(letter, received);
        }

        return new RecvMailContent(letter.Id,
            [.. letter.Attachments.Zip(received, (source, got) => new MailAttachmentsArray(source.ToWire(), [got.ToWire()]))]);
    }

    private Mailbox.Attachment Give(Player player, Mailbox.Attachment item)
    {
        // Keeps what Items reports as given, not what the letter promised, since the answer shows
        // both.
        RewardItem reward = items.Give(player, item.What, item.Count);
        return new Mailbox.Attachment(reward.cid.Category, reward.cid.ID, reward.num);
    }
}
