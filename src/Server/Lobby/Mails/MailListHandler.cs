/*
 * Answers with one page of the player's letters, each stored time turned into a number of seconds
 * relative to the game clock.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby.Mails;

public sealed class MailListHandler(Mailbox mails, GameClock clock) : IPlayerHandler<NetMailList, NetMailListAck>
{
    /// <summary>So many letters of usual length fit one answer.</summary>
    private const int LargestPage = 100;

    public RESULT Handle(Player player, NetMailList request, ref NetMailListAck ack)
    {
        if (request.Account != player.Id)
            return RESULT.ERROR_UNAUTHORIZED;
        // The page is cut to 100 letters however many are asked for. An expiry of 0 is passed on
        // as 0, because subtracting the clock from it would wrap around to a huge unsigned number.
        ack = ack with
        {
            Account = player.Id,
            Mails = [.. mails.List(player.Id, request.Offset, Math.Min((int)request.Count, LargestPage), request.Ascending).Select(letter => new MailContent(
                letter.Id, (uint)(clock.Now - letter.Sent), letter.Title, letter.Message, [.. letter.Attachments.Select(item => item.ToWire())], letter.Type,
                letter.Expires == 0 ? 0 : (uint)(letter.Expires - clock.Now)))],
        };
        return RESULT.SUCCEED;
    }
}
