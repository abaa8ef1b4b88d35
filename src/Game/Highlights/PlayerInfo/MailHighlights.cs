using Zentor.Game.Client;

namespace Zentor.Game.Highlights;

// Badges of letters. Their list is loaded when the servers report new ones, when the profile or its letters are opened, and when letters
// were claimed.

/// <summary>Number of letters.</summary>
public sealed class ZHighlight_PlayerInfo_Mail_Reward : ZHighlight
{
    private const string Node = "PlayerInfo.Mail.Reward.Count";

    protected override Task OnRegister()
    {
        Group("PlayerInfo", "PlayerInfo.Mail.Reward");
        Count(Node, "PlayerInfo.Mail.Reward", async () => (await HighlightAnswers.Current.Mails.Check())?.Count ?? 0);
        ListenToNews(ZHighlight_PlayerInfo_Mail_New.Mail, AskAnew);
        ListenToWindow(ZHighlight_PlayerInfo_Mail_New.Profile, opened: AskAnew);
        Listen(EGameEvent.PLAYERINFO_RECEIVE_MAIL, AskAnew);
        Listen(EGameEvent.PLAYERINFO_ENTER_MAIL_PAGE, AskAnew);
        Listen(EGameEvent.DAY_CHANGED, AskAnew); // some letters expire
        return Task.CompletedTask;
    }

    private static void AskAnew()
    {
        HighlightAnswers.Current.Mails.SetDirty();
        Notify(Node);
    }
}

/// <summary>New letters: on the profile until it is opened, on each letter until the profile is closed.</summary>
public sealed class ZHighlight_PlayerInfo_Mail_New : ZHighlight
{
    public const string INNER_NODE_KEY = "PlayerInfo.Mail.{0}.New";

    /// <summary>Bit for new letters in the servers' word of news.</summary>
    internal const long Mail = 2;

    internal const string Profile = ZDefine.WINDOW_PLAYER_INFO_WITHOUT_TITLE_BAR;

    private const string Node = "PlayerInfo.Mail.New";

    private readonly SeenRecord _onProfile = new("MailsCache_Outter"), _onLetter = new("MailsCache_Inner");

    protected override Task OnRegister()
    {
        Group("PlayerInfo", "PlayerInfo.Mail");
        Count(Node, "PlayerInfo.Mail", async () => _onProfile.FindNew(await Letters()).Count);
        ListenToNews(Mail, () => Notify(Node));
        ListenToWindow(Profile, opened: () => Start(Entered), closed: () => Start(Left));
        Listen(EGameEvent.PLAYERINFO_RECEIVE_MAIL, ForgetOldLetters);
        return Task.CompletedTask;
    }

    private async Task<List<long>> Letters()
    {
        List<long> letters = [.. (await Ask(HighlightAnswers.Current.Mails.Check) ?? []).Select(mail => mail.MailID)];
        _onProfile.Begin(letters);
        _onLetter.Begin(letters);
        return letters;
    }

    private async Task Entered()
    {
        List<long> letters = await Letters();
        CountEach(INNER_NODE_KEY, _onLetter, letters);
        _onProfile.See(letters);
        Notify(Node);
    }

    private async Task Left() => _onLetter.See(await Letters(), INNER_NODE_KEY);

    /// <summary>
    /// Clears the record of seen letters when there are none left. A missing answer of the servers doesn't count as that.
    /// </summary>
    private async Task ForgetOldLetters()
    {
        Notify(Node); // a letter that came while the profile was open may be gone already
        if ((await Letters()).Count > 0
            || await Ask(() => ZClient.Instance!.MailCount()) is not { TotalCount: 0 } count || !count.Succeed())
        {
            return;
        }

        _onProfile.Renew([]);
        _onLetter.Renew([]);
    }
}
