/*
 * Answers with the main figures of two accounts side by side. The social id is checked first,
 * outside the gate; both accounts are then looked up and turned into JSON in a single gate call,
 * so the answer holds finished text and no live account objects.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Login;

/// <summary>Shows two accounts for comparison: the one bound to a social id and the one that the device plays.</summary>
public sealed class GetSocialInfoHandler(StateFile file, Players players, SocialIDs socialIDs, GameClock clock, Gate gate)
    : ILoginHandler<NetGetSocialInfo, NetGetSocialInfoAck>
{
    private sealed record Question(string? social, long account);

    /// <summary>
    /// The member names are the JSON keys that the client reads, so renaming one changes the
    /// protocol.
    /// </summary>
    private sealed record Answer(
        long social_accid, string social_playername, int social_level, int social_stone, int social_coin,
        long account_accid, string account_playername, int account_level, int account_stone, int account_coin);

    public NetGetSocialInfoAck Handle(LoginSession session, NetGetSocialInfo request)
    {
        if (LoginJson.Read<Question>(request.JsonData) is not { social: { } social } question)
            return new NetGetSocialInfoAck(new NetResult(RESULT.ERROR_INVALID_PARAM, 0, "", clock.Now));

        string proved = socialIDs.Proved(social, request.JsonData);
        string answer = gate.Alone(() =>
        {
            // An unproved id skips the search. Like an id without an account, it leads to zeros
            // and an empty name, not to an error.
            Account? bound = proved.Length == 0 ? null
                : players.Find(file.Value("SELECT Id FROM Accounts WHERE SocialID = $0", proved) as long? ?? 0)?.Account;
            Account? named = players.Find(question.account)?.Account;
            return LoginJson.Write(new Answer(
                bound?.ID.ID ?? 0, bound?.PlayerName ?? "", bound?.Level ?? 0, bound?.Stone ?? 0, bound?.Coin ?? 0,
                named?.ID.ID ?? 0, named?.PlayerName ?? "", named?.Level ?? 0, named?.Stone ?? 0, named?.Coin ?? 0));
        });
        return new NetGetSocialInfoAck(new NetResult(RESULT.SUCCEED, 0, answer, clock.Now));
    }
}
