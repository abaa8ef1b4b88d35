/*
 * Shows a badge while IsPromotionDue holds. It is checked again when the reputation changes or a
 * medal is completed, and after a promotion, so that the badge goes once the player has been
 * promoted.
 */
using Zentor.Game.Rules;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Highlights;

/// <summary>The player can be promoted.</summary>
public sealed class ZHighlight_PlayerInfo_Overview_Commission_New : ZHighlight
{
    private const string Node = "PlayerInfo.OverView.Commission.New";

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_PROMOTION;

    protected override Task OnRegister()
    {
        Group("PlayerInfo", "PlayerInfo.OverView");
        Count(Node, "PlayerInfo.OverView", ZUtility.IsPromotionDue);
        ListenToAccount(nameof(Account.Reputation), () => Notify(Node));
        NotifyAt(EGameEvent.PLAYERINFO_MEDAL_COMPLETED, Node);
        NotifyAt(EGameEvent.PLAYERINFO_OVERVIEW_COMMISSION_UPGRADE, Node);
        return Task.CompletedTask;
    }
}
