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
        Count(Node, "Base.Tech", () => ZUtility.GetOwnedBattleItem().Exists(ZUtility.IsBattleItemUpgradable) || ZUtility.GetAllSpEquipData().Exists(ZUtility.IsSpEquipUpgradable));
        NotifyAt(EGameEvent.RESOURCE_CHANGED, Node);
        NotifyAt(EGameEvent.ITEM_ENTITY_CHANGED, Node);
        return Task.CompletedTask;
    }
}
