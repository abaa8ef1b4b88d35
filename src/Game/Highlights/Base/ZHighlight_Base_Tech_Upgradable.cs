/*
 * Lights one badge while any owned battle item or any special equipment can be upgraded, and
 * checks again when money, resources or items change.
 */
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>A technology can be upgraded.</summary>
public sealed class ZHighlight_Base_Tech_Upgradable : ZHighlight
{
    private const string Node = "Base.Tech.Upgradable";

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_TECH;

    protected override Task OnRegister()
    {
        Group("Base.Tech");
        // The equipment is searched only if no battle item qualifies, and one hit is enough for
        // either list.
        Count(Node, "Base.Tech", () => ZUtility.GetOwnedBattleItem().Exists(ZUtility.IsBattleItemUpgradable)
            || ZUtility.GetAllSpEquipData().Exists(ZUtility.IsSpEquipUpgradable));
        foreach (string price in (string[])[nameof(Networking.Account.Coin), nameof(Networking.Account.Stone)])
            ListenToAccount(price, () => Notify(Node)); // a medal's reward sends no event
        NotifyAt(EGameEvent.RESOURCE_CHANGED, Node);
        NotifyAt(EGameEvent.ITEM_ENTITY_CHANGED, Node);
        return Task.CompletedTask;
    }
}
