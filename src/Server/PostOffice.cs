/*
 * Sends a letter with its attachments and saves the player within one gate change, so that no
 * other work under the gate comes between.
 */
using Zentor.Networking;
using Zentor.Server.Lobby;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>Sends letters to players from outside any request.</summary>
public sealed class PostOffice(Mailbox mails, Players players, Gate gate)
{
    /// <returns>The letter's number.</returns>
    public long Send(long account, string title, string message, params (long Item, int Count)[] attachments) => gate.Change(() =>
    {
        long letter = mails.Send(account, EMailType.EMT_GMTOOL, title, message,
            [.. attachments.Select(item => new Mailbox.Attachment(Items.Category, item.Item, item.Count))]);
        // Without such a player nothing is saved here, but the letter's number is still returned.
        if (players.Find(account) is { } player)
            players.Save(player);
        return letter;
    });
}
