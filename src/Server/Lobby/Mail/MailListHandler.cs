/*
 * Answers with one page of a player's letters, limited both in number and in size of text.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class MailListHandler(Mailbox mails, GameClock clock) : IPlayerHandler<NetMailList, NetMailListAck>
{
    private const int LargestPage = 200;

    /// <summary>Letters beyond it wait for the next page: an answer is one frame.</summary>
    private const int LargestText = 50_000;

    /// <summary>
    /// Asking for the list clears the mail notice, even if Handle then refuses the request.
    /// </summary>
    public void Prepare(Player player) => Notices.Clear(player, News.Mail);

    public RESULT Handle(Player player, NetMailList request, ref NetMailListAck ack)
    {
        if (request.Account != player.Id)
            return RESULT.ERROR_UNAUTHORIZED;
        int room = LargestText;
        // The room shrinks while TakeWhile runs, so the letters must be walked once and in order;
        // the first that uses it up ends the page. Times go out as seconds since sending and
        // seconds left, with 0 for no expiry.
        ack = ack with
        {
            Account = player.Id,
            Mails = [.. mails.List(player.Id, request.Offset, Math.Min((int)request.Count, LargestPage), request.Ascending)
                .TakeWhile(letter => (room -= Size(letter)) > 0)
                .Select(letter => new MailContent(
                    letter.Id, (uint)Math.Max(0, clock.Now - letter.Sent), letter.Title, letter.Message,
                    [.. letter.Attachments.Select(item => item.ToWire())], letter.Type,
                    letter.Expires == 0 ? 0 : (uint)(letter.Expires - clock.Now)))],
        };
        return RESULT.SUCCEED;
    }

    /// <summary>
    /// Counts 3 per character, the most that UTF-8 needs for one UTF-16 unit, and 60 each for the
    /// letter and its attachments: 100 characters with 2 attachments make 480.
    /// </summary>
    private static int Size(Mailbox.Letter letter) =>
        3 * (letter.Title.Length + letter.Message.Length) + 60 * (1 + letter.Attachments.Length);
}
