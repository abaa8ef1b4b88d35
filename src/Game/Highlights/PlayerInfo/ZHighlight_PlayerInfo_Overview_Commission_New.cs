using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Highlights;

/// <summary>The player can be promoted.</summary>
public sealed class ZHighlight_PlayerInfo_Overview_Commission_New : ZHighlight
{
    private const string Node = "PlayerInfo.OverView.Commission.New";

    public override long RequireSystemUnlockID => 41001100;

    protected override Task OnRegister()
    {
        Group("PlayerInfo", "PlayerInfo.OverView");
        Count(Node, "PlayerInfo.OverView", CheckNewCommission);
        ListenToAccount(nameof(Account.Reputation), () => Notify(Node));
        NotifyAt(EGameEvent.PLAYERINFO_MEDAL_COMPLETED, Node);
        NotifyAt(EGameEvent.PLAYERINFO_OVERVIEW_COMMISSION_UPGRADE, Node);
        return Task.CompletedTask;
    }

    private static bool CheckNewCommission()
    {
        if (ZClient.Account is not { } account)
            return false;
        Commission row = ZentorDocument.Instance!.Commissions.Values.FirstOrDefault(row => row.Index == account.Commission) ?? throw new KeyNotFoundException($"missing Commission reference #{account.Commission}");
        if (row.NextLVReputation < 0 || account.Reputation < row.NextLVReputation)
            return false;
        Dictionary<MedalRank, long> wanted = ZUtility.GetMedalsForPromotion(row);
        return ZUtility.CountMedalsForPromotion(wanted, account.MedalGold, account.MedalSilver, account.MedalCopper) >= wanted.Values.Sum();
    }
}
