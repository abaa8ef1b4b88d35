/*
 * Gathers the texts, pictures and templates for one offer of the shop, whether it is drawn from as
 * a parcel or sold as a package. Texts are stored as numbers, and a property beside each number
 * turns it into words through TextOf. The confirmation texts come in title and content pairs for
 * free, paid and AD draws, with another pair for the first draw. Pictures and templates are only
 * references here.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an offer of the shop is shown.</summary>
public sealed class ZShopSettingContent : IZContent<ZShopSettingContent>
{
    public long GachaConfirmFreeTitleID;

    /// <summary>
    /// Calls TextOf at each read and keeps no result, so the record itself holds only the number.
    /// The other text properties here work the same way.
    /// </summary>
    public string GachaConfirmFreeTitle => TextOf(GachaConfirmFreeTitleID);

    public long GachaConfirmFreeContentID;

    public string GachaConfirmFreeContent => TextOf(GachaConfirmFreeContentID);

    public long GachaConfirmCostTitleID;

    public string GachaConfirmCostTitle => TextOf(GachaConfirmCostTitleID);

    public long GachaConfirmCostContentID;

    public string GachaConfirmCostContent => TextOf(GachaConfirmCostContentID);

    public long GachaConfirmADTitleID;

    public string GachaConfirmADTitle => TextOf(GachaConfirmADTitleID);

    public long GachaConfirmADContentID;

    public string GachaConfirmADContent => TextOf(GachaConfirmADContentID);

    public long GachaFirstDrawTitleID;

    public string GachaFirstDrawTitle => TextOf(GachaFirstDrawTitleID);

    public long GachaFirstDrawContentID;

    public string GachaFirstDrawContent => TextOf(GachaFirstDrawContentID);

    /// <summary>Background of a parcel's page.</summary>
    public AssetReferenceGameObject GachaPrefabAddr = new();

    /// <summary>Background while the first draw is offered.</summary>
    public AssetReferenceGameObject GachaFirstDrawPrefabAddr = new();

    public long PackageTitleID;

    public string PackageTitle => TextOf(PackageTitleID);

    public long PackageDescID;

    public string PackageDesc => TextOf(PackageDescID);

    /// <summary>
    /// Starts as an object of its own for each record, so filling one offer's reference leaves the
    /// others alone.
    /// </summary>
    public AssetReferenceSprite PackageTitleImageAddr = new();
    public AssetReferenceSprite PackageContentImageAddr = new();
    public AssetReferenceGameObject PackageEffectPrefabAddr = new();

    /// <summary>Place where the offer's shortcut is shown.</summary>
    public UIPackageType PackageType;

    public long PackageLevelValue;
    public AssetReferenceSprite PackageShortCutImageAddr = new();
    public AssetReferenceSprite PackageCommissionImageAddr = new();

    /// <summary>Picture in the general shop's grid.</summary>
    public AssetReferenceSprite GeneralImageAddr = new();

    /// <summary>Template that shows the items that were drawn.</summary>
    public AssetReferenceGameObject RewardPrefabAddr = new();
}
