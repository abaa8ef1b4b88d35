/*
 * Turns the signed-in player's balances and backpacks into plain numbers, so that two moments can
 * be compared after the account has changed. Build takes a snapshot, and subtracting an earlier
 * one from a later one gives an object of the same type that holds signed changes. ToString prints
 * either kind in the same form, so the text alone doesn't tell a snapshot from a difference.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Platform;

/// <summary>The player's possessions at one moment, or the difference between two. Dictionaries go from design ids to counts.</summary>
public sealed class AccountSnapshot
{
    /// <summary>
    /// Build picks the research resources by these item ids, while the other item dictionaries are
    /// picked by the item type of their design row.
    /// </summary>
    private static readonly long[] _research = [ZDefine.ITEM_RDRES_COMMON, ZDefine.ITEM_RDRES_RARE, ZDefine.ITEM_RDRES_EPIC];

    /// <summary>
    /// In a difference these are signed: 500 credits before and 380 after give -120. The three
    /// voucher counts come from the item backpack, the other two from account fields.
    /// </summary>
    public int Credits, StonePoints, SupplyVouchers, StandardFighterPlaneVouchers, AdvancedFighterPlaneVouchers;
    /// <summary>
    /// EnergyCannisters is counted from the item backpack; the others are copied from fields of the
    /// account.
    /// </summary>
    public int Energy, EnergyCannisters, DrinkVouchers, PropertyPoints, MedalGold, MedalSilver, MedalCopper, SeasonLV, SeasonScore;

    /// <summary>
    /// Planes are keyed by template, so several planes of one template share an entry. PlaneSkins
    /// uses the backpack ids themselves as keys.
    /// </summary>
    public Dictionary<long, int> Planes = [], PlaneSkins = [], Blueprints = [], PlaneComps = [], PlaneCompsEn = [];
    /// <summary>
    /// WingmanBounds is the exception among the dictionaries: its values are the wingman's Star,
    /// not a number of wingmen. If several share a template, the last one in the backpack decides.
    /// </summary>
    public Dictionary<long, int> Gifts = [], ExpManuals = [], SkillManuals = [], RDResources = [], WingmanBounds = [];

    /// <summary>Null when no player is signed in.</summary>
    public static AccountSnapshot? Build()
    {
        if (ZClient.Account is not { } account)
            return null;
        // Sums by template, because one template can occur in several backpack entries: entries of
        // 3 and 5 become 8. Ids that don't resolve to an item are skipped, and a missing backpack
        // counts as empty.
        var items = new Dictionary<long, int>();
        foreach (CoreID id in account.ItemBackpack ?? [])
            if (ItemEntity.Resolve(id.ID) is { } item)
                items[item.Template] = items.GetValueOrDefault(item.Template) + item.Count;

        // A ticket or canister that the player doesn't have is missing from the sums and reads as
        // 0.
        return new AccountSnapshot
        {
            Credits = account.Coin,
            StonePoints = account.Stone,
            SupplyVouchers = items.GetValueOrDefault(ZDefine.ITEM_COPPER_GACHA_TICKET),
            StandardFighterPlaneVouchers = items.GetValueOrDefault(ZDefine.ITEM_SILVER_GACHA_TICKET),
            AdvancedFighterPlaneVouchers = items.GetValueOrDefault(ZDefine.ITEM_GOLD_GACHA_TICKET),
            Energy = account.ActionPoint,
            EnergyCannisters = items.GetValueOrDefault(ZDefine.ITEM_ENERGY_CANISTER),
            DrinkVouchers = account.BarFreeShot,
            PropertyPoints = account.PropertyPoint,
            MedalGold = account.MedalGold,
            MedalSilver = account.MedalSilver,
            MedalCopper = account.MedalCopper,
            SeasonLV = account.SeasonLV,
            SeasonScore = account.SeasonScore,
            Planes = Count((account.AirplaneBackpack ?? []).Select(id => AirplaneEntity.Resolve(id.ID)?.Template)),
            PlaneSkins = Count((account.SkinBackpack ?? []).Select(id => (long?)id.ID)),
            Blueprints = Of(Design.ItemType.DesignDiagram),
            PlaneComps = Of(Design.ItemType.Components),
            PlaneCompsEn = Of(Design.ItemType.ComponentEnhancements),
            Gifts = Of(Design.ItemType.Gift),
            ExpManuals = Of(Design.ItemType.TrainingManual),
            SkillManuals = Of(Design.ItemType.SkillBook),
            RDResources = items.Where(item => _research.Contains(item.Key) && item.Value > 0).ToDictionary(),
            WingmanBounds = (account.WingmanBackpack ?? []).Select(id => WingmanEntity.Resolve(id.ID)).OfType<WingmanEntity>()
                .GroupBy(pilot => pilot.Template).ToDictionary(pilots => pilots.Key, pilots => pilots.Last().Star),
        };

        // A template without a design row, or a missing design document, compares as null and is
        // left out. Unlike RDResources, this keeps entries whose count is 0.
        Dictionary<long, int> Of(Design.ItemType type) =>
            items.Where(item => ZentorDocument.Instance?.Items.GetValueOrDefault(item.Key)?.Type == type).ToDictionary();
    }

    /// <summary>
    /// Put the later snapshot on the left, so that gains are positive. With {7:3} on the left and
    /// {7:1, 9:2} on the right, a dictionary becomes {7:2, 9:-2}. Neither side may be null, so
    /// check the results of Build first.
    /// </summary>
    public static AccountSnapshot operator -(AccountSnapshot a, AccountSnapshot b) => a.Diff(b);

    /// <summary>This snapshot minus the other.</summary>
    public AccountSnapshot Diff(AccountSnapshot other) => new()
    {
        Credits = Credits - other.Credits,
        StonePoints = StonePoints - other.StonePoints,
        SupplyVouchers = SupplyVouchers - other.SupplyVouchers,
        StandardFighterPlaneVouchers = StandardFighterPlaneVouchers - other.StandardFighterPlaneVouchers,
        AdvancedFighterPlaneVouchers = AdvancedFighterPlaneVouchers - other.AdvancedFighterPlaneVouchers,
        Energy = Energy - other.Energy,
        EnergyCannisters = EnergyCannisters - other.EnergyCannisters,
        DrinkVouchers = DrinkVouchers - other.DrinkVouchers,
        PropertyPoints = PropertyPoints - other.PropertyPoints,
        MedalGold = MedalGold - other.MedalGold,
        MedalSilver = MedalSilver - other.MedalSilver,
        MedalCopper = MedalCopper - other.MedalCopper,
        SeasonLV = SeasonLV - other.SeasonLV,
        SeasonScore = SeasonScore - other.SeasonScore,
        Planes = DictDiff(Planes, other.Planes),
        PlaneSkins = DictDiff(PlaneSkins, other.PlaneSkins),
        Blueprints = DictDiff(Blueprints, other.Blueprints),
        PlaneComps = DictDiff(PlaneComps, other.PlaneComps),
        PlaneCompsEn = DictDiff(PlaneCompsEn, other.PlaneCompsEn),
        Gifts = DictDiff(Gifts, other.Gifts),
        ExpManuals = DictDiff(ExpManuals, other.ExpManuals),
        SkillManuals = DictDiff(SkillManuals, other.SkillManuals),
        RDResources = DictDiff(RDResources, other.RDResources),
        WingmanBounds = DictDiff(WingmanBounds, other.WingmanBounds),
    };

    /// <summary>For logs: all counters, then the dictionaries that aren't empty.</summary>
    public override string ToString()
    {
        (string Name, int Value)[] counters =
        [
            (nameof(Credits), Credits), (nameof(StonePoints), StonePoints), (nameof(SupplyVouchers), SupplyVouchers),
            (nameof(StandardFighterPlaneVouchers), StandardFighterPlaneVouchers),
            (nameof(AdvancedFighterPlaneVouchers), AdvancedFighterPlaneVouchers),
            (nameof(Energy), Energy), (nameof(EnergyCannisters), EnergyCannisters),
            (nameof(DrinkVouchers), DrinkVouchers), (nameof(PropertyPoints), PropertyPoints),
            (nameof(MedalGold), MedalGold), (nameof(MedalSilver), MedalSilver),
            (nameof(MedalCopper), MedalCopper), (nameof(SeasonLV), SeasonLV), (nameof(SeasonScore), SeasonScore),
        ];
        // These are printed without their names and the empty ones are dropped, so only the ids
        // tell a reader which dictionary a group belongs to. A new dictionary has to be added here
        // as well as in Build and Diff.
        Dictionary<long, int>[] maps =
            [Planes, PlaneSkins, Blueprints, PlaneComps, PlaneCompsEn, Gifts, ExpManuals, SkillManuals, RDResources, WingmanBounds];
        // Doubled braces print one brace, so the text looks like {Credits:5, StonePoints:0, ...,
        // {101:2, 102:1}}, with an inner pair for each dictionary.
        return $"{{{string.Join(", ", counters.Select(one => $"{one.Name}:{one.Value}")
            .Concat(maps.Where(map => map.Count > 0)
                .Select(map => $"{{{string.Join(", ", map.Select(entry => $"{entry.Key}:{entry.Value}"))}}}")))}}}";
    }

    /// <summary>The change of each count; without those that are the same.</summary>
    public static Dictionary<long, int> DictDiff(Dictionary<long, int> a, Dictionary<long, int> b) =>
        a.Keys.Union(b.Keys).Select(id => (ID: id, Change: a.GetValueOrDefault(id) - b.GetValueOrDefault(id)))
            .Where(entry => entry.Change != 0).ToDictionary(entry => entry.ID, entry => entry.Change);

    /// <summary>
    /// OfType drops the nulls that stand for planes that didn't resolve: 7, null, 7, 9 gives {7:2,
    /// 9:1}.
    /// </summary>
    private static Dictionary<long, int> Count(IEnumerable<long?> templates) =>
        templates.OfType<long>().GroupBy(id => id).ToDictionary(same => same.Key, same => same.Count());
}
