using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf.Collections;

namespace Zentor.Design;

/// <summary>
/// An aircraft as a designer describes it, in one row: from it come the rows of the aircraft itself, its 36 parts, the refits for
/// their last level, its blueprint, and all that these cost. Their ids follow from the aircraft's; content/design/README.md lists them.
/// </summary>
internal sealed class AircraftPlan
{
    private const int Levels = 6;
    private const long Coins = 50000001, Stones = 50000002;

    /// <summary>Coins that count as one stone in the price of finishing an upgrade at once.</summary>
    private const long CoinsPerStone = 100;

    private const double Metre = 6553.6; // a tenth of a battle unit, as a raw 16.16 number
    private const long Debut = 58982; // 0.9 seconds

    // From each level to the next.
    private static readonly int[] _priceGrowth = [1, 3, 8, 20, 50];
    private static readonly long[] _seconds = [60, 600, 3600, 14400, 28800];

    private static readonly (int Common, int Rare, int Epic)[] _slots = [(2, 0, 0), (2, 1, 0), (2, 1, 0), (3, 1, 1), (3, 2, 1), (3, 2, 1)];

    private static readonly JsonSerializerOptions _options =
        new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, Converters = { new JsonStringEnumConverter() } };

    /// <summary>The model, which its prefab and its first skin are named after.</summary>
    public required string Model { get; init; }

    /// <summary>The maker's key. Together with the version it tells the aircraft from others.</summary>
    public required string Series { get; init; }

    public required long Version { get; init; }

    /// <summary>Lowest tier of stages that admit it; 0 for all stages.</summary>
    public required int Tier { get; init; }

    public required AirplaneLabel Label { get; init; }
    public required long Star { get; init; }
    public required long Order { get; init; }

    /// <summary>Its price; without one it isn't for sale.</summary>
    public long Coin { get; init; }

    /// <inheritdoc cref="Coin"/>
    public long Stone { get; init; }

    public required long SellingPrice { get; init; }

    /// <summary>Coins that a part's first upgrade costs; later ones follow from it.</summary>
    public required long Upgrade { get; init; }

    /// <summary>Coins for taking it apart.</summary>
    public required long Dismantling { get; init; }

    /// <summary>Pieces of its blueprint that build it.</summary>
    public long Pieces { get; init; } = 30;

    /// <summary>Its paints; the first is its own.</summary>
    public int Skins { get; init; } = 2;

    /// <summary>How near a shot must come to hit it, in battle units.</summary>
    public required double Radius { get; init; }

    /// <summary>Thrust, hit points and rate of fire at each level.</summary>
    public required long[] Engine { get; init; }

    /// <inheritdoc cref="Engine"/>
    public required long[] Armor { get; init; }

    /// <inheritdoc cref="Engine"/>
    public required double[] FireControl { get; init; }

    public required WeaponPlan Gun { get; init; }
    public required WeaponPlan Rocket { get; init; }
    public required WeaponPlan Missile { get; init; }

    /// <summary>Where its weapons sit, in metres as its model has them.</summary>
    public required Dictionary<string, double[]> Mounts { get; init; }

    /// <summary>Prefabs of all that it can fire.</summary>
    public required string[] Shots { get; init; }

    internal sealed class WeaponPlan
    {
        public required double Damage { get; init; }

        /// <summary>Seconds before the first shot, between salvos, and between the shots of a salvo.</summary>
        public required double[] Rhythm { get; init; }

        /// <summary>Shots in a salvo.</summary>
        public long Shots { get; init; } = 1;

        /// <summary>The damage of each level, as a multiple.</summary>
        public required double[] Growth { get; init; }

        /// <summary>
        /// By level: which weapon mounts fire which skill at which share of the damage, as in "MA 169, MC 161 x 0.6".
        /// </summary>
        public required Dictionary<int, string> Fires { get; init; }
    }

    public static AircraftPlan Read(JsonElement row)
    {
        AircraftPlan plan = row.Deserialize<AircraftPlan>(_options) ?? throw new JsonException("the aircraft is empty");
        int[] levels =
        [
            plan.Engine.Length, plan.Armor.Length, plan.FireControl.Length,
            plan.Gun.Growth.Length, plan.Rocket.Growth.Length, plan.Missile.Growth.Length,
        ];
        return levels.All(length => length == Levels) ? plan : throw new JsonException($"each part has {Levels} levels");
    }

    public void AddTo(AllDataSheet document, long id)
    {
        long number = (id - 210000) / 100;
        var aircraft = new Airplane
        {
            NameID = id * 10 + 1,
            DisplayOrder = Order,
            Series = Series,
            Version = Version,
            Tier = TierOf(Tier),
            Label = Label,
            Star = Star,
            StoreType = StoreType.Permanent,
            Coin = Coin,
            Stone = Stone,
            SellingPrice = SellingPrice,
            SkinID = { Enumerable.Range(1, Skins).Select(skin => 10000000 + number * 100 + skin) },
            Entity = Body(id),
            Gun = Armed(Gun),
            Rocket = Armed(Rocket),
            Missile = Armed(Missile),
            SupportID = 39000001,
            Preloads = { Shots.Select(shot => new Asset { Prefab = shot }) },
        };
        document.Airplanes.Add(id, aircraft);

        AddPart(document, number, WeaponCategory.Engine, aircraft.Engine,
            level => new Equipment { Nudge = Engine[level], PowerValue = Engine[level] });
        AddPart(document, number, WeaponCategory.Armor, aircraft.Armor,
            level => new Equipment { HP = Armor[level], PowerValue = Whole(Armor[level] * 0.6) });
        AddPart(document, number, WeaponCategory.FireControl, aircraft.FireControl,
            level => new Equipment { HitSpeedUP = FireControl[level], PowerValue = Whole(FireControl[level] * 80) });
        AddPart(document, number, WeaponCategory.Gun, aircraft.Gun.LV, level => Weapon(Gun, 1, level));
        AddPart(document, number, WeaponCategory.Rocket, aircraft.Rocket.LV, level => Weapon(Rocket, 2, level));
        AddPart(document, number, WeaponCategory.Missile, aircraft.Missile.LV, level => Weapon(Missile, 3, level));
        for (int level = 2; level < Levels; level++) // a gun needs the engine to carry it
            document.Equipments[PartId(number, WeaponCategory.Gun, level)].UpgradePrecondition
                .Add(PartId(number, WeaponCategory.Engine, level - 1));
        AddPrices(document, number);
        AddBlueprint(document, number, id, aircraft);
    }

    private static long PartId(long number, WeaponCategory part, int level) => 40000000 + number * 10000 + (int)part * 10 + level;

    private static long RefitId(long number, WeaponCategory part) => 52000000 + number * 1000 + (int)part * 10;

    private static long Whole(double value) => (long)Math.Round(value, MidpointRounding.AwayFromZero);

    private Entity Body(long id)
    {
        var body = new Entity
        {
            Prefab = Model,
            SelfLayer = Layer.Air,
            AttackLayer = Layer.Ags,
            Identifier = new EntityIdentifier { Aircraft = id },
            Extensions = new EntityExtensions
            {
                DebutEventLength = Debut, Colliders = { new FCollider { P1 = new FVector2(), R = Whole(Radius * 65536), K = 2 } },
            },
        };
        foreach ((string mount, double[] at) in Mounts)
            body.Extensions.EquippedPoints.Add(mount, new FTransform
            {
                Position = new FVector2 { X = Whole(at[0] * Metre), Y = Whole(at[2] * Metre) }, Depth = Whole(at[1] * Metre),
            });
        return body;
    }

    private static Tier TierOf(int tier) => tier == 0 ? Design.Tier.NonTier : (Tier)((int)Design.Tier.Tier1 - 1 + tier);

    private static Weapon Armed(WeaponPlan plan) => new()
    {
        Damage = plan.Damage,
        SixGraph = 1,
        HitSpeed = new HitSpeedType
        {
            ST = plan.Rhythm[0], Common = plan.Rhythm[1], Continuous = plan.Rhythm.ElementAtOrDefault(2), Number = plan.Shots,
        },
    };

    private static Equipment Weapon(WeaponPlan plan, long picture, int level)
    {
        string fires = plan.Fires.Where(fire => fire.Key <= level + 1).MaxBy(fire => fire.Key).Value
            ?? throw new JsonException("a weapon must fire from level 1 on");
        var mounts = new PlaneSlot { Coef = plan.Growth[level] };
        foreach (string[] words in fires.Split(',').Select(mount => mount.Split([' ', 'x'], StringSplitOptions.RemoveEmptyEntries)))
        {
            mounts.Def.Add(new PlaneSlotItem
            {
                P = picture,
                S = Enum.Parse<PlaneSlotPlace>(words[0], ignoreCase: true),
                SKILL = { long.Parse(words[1], CultureInfo.InvariantCulture) },
                D = words.Length > 2 ? double.Parse(words[2], CultureInfo.InvariantCulture) : 1,
            });
        }

        double salvo = plan.Rhythm[1] + plan.Rhythm.ElementAtOrDefault(2) * (plan.Shots - 1);
        return new Equipment
        {
            PS = mounts, PowerValue = Whole(1.2 * plan.Damage * plan.Shots / salvo * mounts.Def.Sum(mount => mount.D) * mounts.Coef),
        };
    }

    private static void AddPart(
        AllDataSheet document, long number, WeaponCategory part, RepeatedField<EquipmentLV> track, Func<int, Equipment> make)
    {
        for (int level = 1; level <= Levels; level++)
        {
            Equipment row = make(level - 1);
            row.Category = part;
            row.MaxLV = Levels;
            row.LV = level;
            document.Equipments.Add(PartId(number, part, level), row);

            (int common, int rare, int epic) = _slots[level - 1];
            var step = new EquipmentLV { Equipment = PartId(number, part, level), Slot = new SlotList { C = common, R = rare, E = epic } };
            if (level < Levels)
            {
                step.UR = 33600000 + number * 1000 + (int)part * 10 + level;
                step.CDU = new CDUpgrade { GiveID = 33700000 + number * 100 + level, Time = _seconds[level - 1] };
            }

            track.Add(step);
        }
    }

    /// <summary>Coins and time for each level, or stones at once; the last one takes a refit.</summary>
    private void AddPrices(AllDataSheet document, long number)
    {
        long costs = 34100000 + number * 1000;
        for (int level = 1; level < Levels; level++)
        {
            long coins = Upgrade * _priceGrowth[level - 1];
            AddCost(document, costs + level, Coins, coins);
            document.Give.Add(33700000 + number * 100 + level, new Give { GiveCostID = { costs + level } });
            if (level < Levels - 1)
                AddCost(document, costs + 100 + level, Stones, (coins + CoinsPerStone - 1) / CoinsPerStone);
        }

        for (WeaponCategory part = WeaponCategory.Engine; part <= WeaponCategory.Missile; part++)
        {
            long refit = RefitId(number, part);
            document.Items.Add(refit, new Item
            {
                Type = ItemType.ComponentEnhancements,
                Rarity = Rarity.Epic,
                Series = Series,
                Version = Version,
                Tier = TierOf(Tier),
                WeaponCategory = part,
                SellingPrice = 3000,
            });
            AddCost(document, costs + 200 + (int)part, refit, 1);
            for (int level = 1; level < Levels; level++)
                document.Give.Add(33600000 + number * 1000 + (int)part * 10 + level,
                    new Give { GiveCostID = { level < Levels - 1 ? costs + 100 + level : costs + 200 + (int)part } });
        }
    }

    private void AddBlueprint(AllDataSheet document, long number, long id, Airplane aircraft)
    {
        long blueprint = 53000000 + number, costs = 34100000 + number * 1000 + 300, rewards = 35100000 + number * 10;
        aircraft.DesignDiagramID.Add(blueprint);
        aircraft.DecomposeID = 33800000 + number;
        document.Items.Add(blueprint, new Item
        {
            Type = ItemType.DesignDiagram,
            Rarity = Rarity.Epic,
            Series = Series,
            Version = Version,
            SellingPrice = 150,
            SynthesisID = 33960000 + number,
            ShowInBackpack = ShowInBackpackType.DesignDiagram,
        });
        AddCost(document, costs, blueprint, Pieces);
        AddCost(document, costs + 1, Coins, Dismantling);
        document.GiveScopePro.Add(rewards, new GiveScopePro
        {
            Table = "Airplanes",
            OS = new ObjScopeArray { List = { new ObjScope { ID = id, Prob = 10000, NM = new NumberMethod { Value = 1 } } } },
        });
        document.Give.Add(33960000 + number,
            new Give { GiveCostID = { costs }, GiveType = { Shown(new ScopeType { ObjList = new IntArray { ID = { rewards } } }) } });

        var scrap = new Give { GiveCostID = { costs + 1 } };
        foreach ((int kind, string rarity, int count) in ((int, string, int)[])[(1, "Common", 4), (2, "Rare", 1)])
        {
            var parts = new ColumnScope { Prob = 10000, NM = new NumberMethod { Value = count } };
            parts.CV.Add(
            [
                new ColumnValue { C = "Series", V = Series },
                new ColumnValue { C = "Type", V = "Components" },
                new ColumnValue { C = "Rarity", V = rarity },
            ]);
            document.GiveScopePro.Add(rewards + kind, new GiveScopePro { Table = "Items", CS = parts });
            scrap.GiveType.Add(
                Shown(new ScopeType { CS = new IDNumberArray { ID = { new IDNumber { ID = rewards + kind, Number = 1 } } } }));
        }

        document.Give.Add(aircraft.DecomposeID, scrap);
    }

    private static void AddCost(AllDataSheet document, long id, long item, long count) =>
        document.GiveCost.Add(id,
            new GiveCost { Table = "Item", OC = new IDNumberArray { ID = { new IDNumber { ID = item, Number = count } } } });

    private static GiveType Shown(ScopeType scope) => new() { ST = scope, Show = new GiveShowType { Item = 1 } };
}
