using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Players' letters. A letter whose attachments were taken is kept until it expires, to answer a repeated request.</summary>
public sealed class Mailbox(StateFile file, Players players, AllDataSheet design, GameClock clock)
{
    private const int WelcomeTitle = 840000011;
    private const int NewsTitle = 840000041;
    private const int SuppliesTitle = 840000081;
    private const int SoupTitle = 840000091;
    private const int Day = 24 * 60 * 60;

    /// <summary>Attachments of the first letters, which are most of a new player's supplies.</summary>
    private static readonly (int Item, int Count)[] _welcome =
        [(ZDefine.ITEM_COIN, 3000), (ZDefine.ITEM_STONE, 100), (ZDefine.ITEM_GOLD_GACHA_TICKET, 1)],
        _supplies =
        [
            (ZDefine.ITEM_SILVER_GACHA_TICKET, 2), (ZDefine.ITEM_COPPER_GACHA_TICKET, 5), (ZDefine.ITEM_RDRES_COMMON, 20),
            (ZDefine.ITEM_RDRES_RARE, 5), (50910001, 5), (50920001, 10),
        ],
        _soup = [(ZDefine.ITEM_ENERGY_CANISTER, 1)];

    /// <summary>An item in a letter, or received from one, as it is stored.</summary>
    public sealed record Attachment(string Category, long Id, int Count)
    {
        public CoreID What => new(Category, Id);

        public MailAttachment ToWire() => new(What, Count);
    }

    public sealed record Letter(
        long Id, EMailType Type, string Title, string Message, long Sent, long Expires, Attachment[] Attachments, Attachment[]? Received);

    /// <param name="title">A text, or a text's id in decimal.</param>
    /// <param name="message">Like the title.</param>
    /// <param name="attachments">Items that the player claims with the letter.</param>
    public long Send(long account, EMailType type, string title, string message, params Attachment[] attachments) =>
        Send(account, type, title, message, design.GameConfigs?.MailExpireTime ?? 0, attachments);

    /// <param name="life">Seconds until the letter is deleted, with all attachments; 0 for never.</param>
    public long Send(long account, EMailType type, string title, string message, long life, Attachment[] attachments)
    {
        file.Execute("INSERT INTO Mails(Account, Type, Title, Message, Sent, Expires, Attachments) VALUES($0, $1, $2, $3, $4, $5, $6)",
            account, (int)type, title, message, clock.Now,
            life > 0 && !clock.IsLost ? clock.Now + life : 0, JsonSerializer.Serialize(attachments));
        long letter = (long)file.Value("SELECT last_insert_rowid()")!;
        if (players.Find(account) is { } player)
            Notices.Raise(player, News.Mail);
        return letter;
    }

    /// <summary>Sends a new player's first letters. The last one is shown first.</summary>
    public void Welcome(long account)
    {
        Send(account, EMailType.EMT_ANNOUNCE, $"{NewsTitle}", $"{NewsTitle + 1}");
        Send(account, EMailType.EMT_NOTICE, $"{SoupTitle}", $"{SoupTitle + 1}", Day, Attach(_soup));
        Send(account, EMailType.EMT_NOTICE, $"{SuppliesTitle}", $"{SuppliesTitle + 1}", Attach(_supplies));
        Send(account, EMailType.EMT_NOTICE, $"{WelcomeTitle}", $"{WelcomeTitle + 1}", Attach(_welcome));
    }

    public int Count(long account) =>
        (int)(long)file.Value(
            "SELECT COUNT(*) FROM Mails WHERE Account = $0 AND Received IS NULL AND (Expires = 0 OR Expires > $1)", account, clock.Now)!;

    /// <summary>
    /// Some of the player's letters. Offset 0 is the oldest in both orders: a
    /// client that knows their number asks for the last ones.
    /// </summary>
    public IEnumerable<Letter> List(long account, int offset, int count, bool ascending)
    {
        List<Letter> letters = file.Query(
            "SELECT * FROM Mails WHERE Account = $0 AND Received IS NULL AND (Expires = 0 OR Expires > $1) ORDER BY Sent, Id LIMIT $2 OFFSET $3",
            Read, account, clock.Now, count, offset);
        return ascending ? letters : letters.AsEnumerable().Reverse();
    }

    /// <summary>Null for another player's letter and for an expired one.</summary>
    public Letter? Find(long account, long id) =>
        file.Query("SELECT * FROM Mails WHERE Id = $0 AND Account = $1 AND (Expires = 0 OR Expires > $2)", Read, id, account, clock.Now)
            .SingleOrDefault();

    public void Close(Letter letter, Attachment[] received) =>
        file.Execute("UPDATE Mails SET Received = $1 WHERE Id = $0", letter.Id, JsonSerializer.Serialize(received));

    private Attachment[] Attach((int Item, int Count)[] things) =>
        [.. things.Where(thing => design.Items.ContainsKey(thing.Item))
            .Select(thing => new Attachment(Items.Category, thing.Item, thing.Count))];

    private static Letter Read(Microsoft.Data.Sqlite.SqliteDataReader row) => new(
        row.GetInt64(0), (EMailType)row.GetInt32(2), row.GetString(3), row.GetString(4), row.GetInt64(5), row.GetInt64(6),
        ReadAttachments(row.GetString(7)), row.IsDBNull(8) ? null : ReadAttachments(row.GetString(8)));

    /// <summary>Reads attachments. Damaged ones are left out, so that the player still gets all other letters.</summary>
    private static Attachment[] ReadAttachments(string json)
    {
        try
        {
            return [.. (JsonSerializer.Deserialize<Attachment?[]>(json) ?? []).OfType<Attachment>()
                .Where(item => item.Category is { Length: > 0 } && item.Count > 0)];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
