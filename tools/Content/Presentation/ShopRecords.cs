using System.Globalization;
using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>Records of shops and events.</summary>
internal sealed class ShopRecords : IRecords
{
    /// <summary>The bar's own bundle, then one for each legend.</summary>
    private const long FirstBarBundle = 37000104, LastBarBundle = 37000106;

    /// <summary>The background of an event's poster. Other events have a picture of their own: "event/ID".</summary>
    private static readonly Dictionary<long, string> _places =
        new() { [39000001] = "sea-strait", [39000002] = "desert-airfield", [39000003] = "harbour" };

    /// <summary>The template that shows what each kind of parcel may hold.</summary>
    private static readonly Dictionary<long, string> _hopes = new()
    {
        [36000000] = "mall/HopeAircraft",
        [36000001] = "mall/HopeSupplies",
        [36000002] = "mall/HopeComponents",
        [36000003] = "mall/HopeGifts",
    };

    private const long StoneShop = 37000000, CoinShop = 37000001;

    public IEnumerable<(string, IEnumerable<Record>)> Make(Rows rows)
    {
        AllDataSheet data = rows.Document;
        yield return ("shopSettings", data.ShopSetting.Keys.Concat(data.Gacha.Keys).Select(id => rows.Of(id)
            .With("PackageTitleID", rows.Text(id, 1))
            .With("PackageDescID", rows.Text(id, 2))
            .With("GachaConfirmCostTitleID", rows.Text(id, 5))
            .With("GachaConfirmCostContentID", rows.Text(id, 6))
            .With("GachaFirstDrawTitleID", rows.Text(id, 3))
            .With("GachaFirstDrawContentID", rows.Text(id, 4))
            .With("PackageType", PackageOf(data, id).Type)
            .With("PackageLevelValue", PackageOf(data, id).Level)
            .With("PackageCommissionImageAddr", PackageOf(data, id) is ("Commission", var rank) ? rows.Rank(rank) : "")
            .With("GeneralImageAddr", rows.Picture($"shop/{id}", "kit/icon-shop"))
            .With("PackageTitleImageAddr", rows.Picture($"parcel/{id}-open"))
            .With("PackageContentImageAddr", rows.Picture($"parcel/{id}-open"))
            .With("PackageEffectPrefabAddr", PackageOf(data, id).Type is { } type ? $"mall/Air{type}" : "")
            .With("GachaPrefabAddr", _hopes.GetValueOrDefault(id))
            .With("RewardPrefabAddr", GainOf(data, id))
            .With("PackageShortCutImageAddr", rows.Picture($"shop/{id}", "kit/icon-gift"))));
        yield return ("gachaProbs",
            data.Gacha.Select(row => rows.Of(row.Key).With("DisplayItemIDs", ItemsOf(data, row.Value.GeneralSetting?.GeneralDraw ?? 0))));
        yield return ("shopItems",
            data.ShopItem.Select(row => rows.Of(row.Key).With("EffectPrefabAddr", IsFree(data, row.Value) ? "mall/Gleam" : "")));
        yield return ("elitePassSettings", data.ElitePassSetting.Keys.Select(id => rows.Of(id)
            .With("ItemDescList", new[] { 3, 4, 5 }.Select(number => rows.Text(id, number)).Where(text => text > 0).ToArray())));
        yield return ("activities", data.Activity.Select(row => rows.Of(row.Key)
            .With("unlockId", rows.Text(row.Key, 3))
            .With("adMessageId", rows.Text(row.Key, 4))
            .With("adOrder", row.Value.ADOrder)
            .With("type", row.Value.ActivityLeaderboard > 0 ? "Simple_LeaderBoard" : "Simple")
            .With("shortcutType", ShortcutOf(data, row.Value))
            .With("bannerImageAddr",
                _places.TryGetValue(row.Key, out string? place) ? $"vista/{place}" : rows.Picture($"event/{row.Key}", "picture/dusk-sky"))
            .With("detailImageAddr", place != null ? $"poster/{place}" : rows.Picture($"event/{row.Key}", "picture/dusk-sky"))
            .With("cargoImageAddr", rows.Picture($"event/{row.Key}-cargo", "kit/clear"))
            .With("adImageAddr", place != null ? $"poster/{place}" : rows.Picture($"event/{row.Key}", "picture/dusk-sky"))));
    }

    /// <summary>Where a tap on an event's banner leads.</summary>
    private static string ShortcutOf(AllDataSheet data, Activity row) => row.ActivityType switch
    {
        { StageEnable.ID: [var stage, ..] } =>
            data.Stages.GetValueOrDefault(stage)?.SubType == StageSubType.Unlimited ? "Unlimited" : "Activity",
        { ShopEnable.ID: [var shop, ..] } => data.ShopSetting.GetValueOrDefault(shop)?.PageType?.Pass != null ? "Elite" : "Shop",
        { LeaderboardEnable.ID: [var board, ..] }
            when data.LeaderboardSetting.GetValueOrDefault(board)?.Type == LeaderboardType.TotalReputation => "TotalReputation",
        _ => "None",
    };

    /// <summary>One item for each kind that a draw's odds tell apart, in their order.</summary>
    private static long[] ItemsOf(AllDataSheet data, long give)
    {
        var kinds = new OrderedDictionary<string, long>();
        foreach (IDNumber entry in data.Give.GetValueOrDefault(give)?.GiveType.FirstOrDefault()?.ST?.CS?.ID ?? [])
        {
            if (data.GiveScopePro.GetValueOrDefault(entry.ID) is not { Table: nameof(AllDataSheet.Items), CS.CV: { Count: > 0 } filter })
                continue;
            string Value(string column) => filter.LastOrDefault(pair => pair.C == column)?.V ?? "";
            long item = long.TryParse(filter[0].V, CultureInfo.InvariantCulture, out long id) && data.Items.ContainsKey(id) ? id
                : data.Items.FirstOrDefault(row =>
                    row.Value.Type.ToString() == Value("Type") && row.Value.Rarity.ToString() == Value("Rarity")).Key;
            kinds.TryAdd($"{Value("Type")} {Value("Rarity")}", item);
        }

        return [.. kinds.Values];
    }

    /// <summary>The template that shows the purchased goods.</summary>
    private static string GainOf(AllDataSheet data, long shop) => shop switch
    {
        StoneShop => "mall/GainStones",
        CoinShop => "mall/GainCoins",
        _ => PackageOf(data, shop).Type != null ? "mall/GainBundle" : "",
    };

    private static bool IsFree(AllDataSheet data, ShopItem item) =>
        data.Give.TryGetValue(item.GiveID, out Give? give) && give.GiveCostID.Count == 0;

    /// <summary>The kind of a bundle by its unlocking condition: a level, a rank, the bar, or none.</summary>
    private static (string? Type, long Level) PackageOf(AllDataSheet data, long id)
    {
        if (!data.ShopSetting.TryGetValue(id, out ShopSetting? row) || row.PageType?.CatCase != PageType.CatOneofCase.Activity)
            return default;
        if (id is >= FirstBarBundle and <= LastBarBundle)
            return ("Bar", 0);
        foreach (long unlock in row.UnlockID)
        {
            switch (data.Unlocks.GetValueOrDefault(unlock)?.UnlockCondition)
            {
                case { CatCase: UnlockType.CatOneofCase.PlayerLV } condition: return ("Level", condition.PlayerLV);
                case { CatCase: UnlockType.CatOneofCase.CommissionLV } condition: return ("Commission", condition.CommissionLV);
            }
        }

        return ("Normal", 0);
    }
}
