/*
 * Runs a battle on a small set of design rows kept in memory, so that a test states only what it
 * is about. The constructor fills the rows and makes them the program's document. A test then adds
 * rows with Skill and Condition, puts units in with Join, lets time pass with Frames or Seconds
 * and looks at World or the units. The first read of World, also through Join or Frames, creates
 * the battle.
 */
namespace Zentor.Battle.Tests;

/// <summary>
/// An empty battle on a small document of its own. Tests add the rows and entities that they are about.
/// </summary>
public sealed class Arena : IDisposable
{
    /// <summary>
    /// The battle and the twin in Draws have to start from the same seed, or Draws can't find its
    /// place.
    /// </summary>
    private const int Seed = 1;

    /// <summary>Skill, trigger, target and effect rows that a test adds without caring for the number.</summary>
    private long _nextRow = 1000;

    private ZWorld? _world;
    /// <summary>
    /// Numbers taken from the battle's generator up to the end of the last Draws, including those
    /// that Draws took itself.
    /// </summary>
    private int _drawn;

    public Arena()
    {
        Rows = new Design.AllDataSheet
        {
            BattleConfigs = new Design.BattleConfig
            {
                GC = 100,
                HitSpeedLimit = 0.05,
                HitSpeedDivisionLimit = 0.1,
                UserMoveEdges = Box(4, 8),
                AreaEdges = Box(100, 100),
                Leader = new Design.AircraftInfo { AircraftID = 1, EngineLV = 1, ArmorLV = 1, FireControlLV = 1 },
            },
        };
        // Rows refer to each other by key: the leader above names aircraft 1, and its three slots
        // name equipment 1 to 3 below.
        Rows.Airplanes[1] = new Design.Airplane
        {
            Entity = Body(Design.Layer.Air),
            Engine = { new Design.EquipmentLV { Equipment = 1 } },
            Armor = { new Design.EquipmentLV { Equipment = 2 } },
            FireControl = { new Design.EquipmentLV { Equipment = 3 } },
        };
        Rows.Equipments[1] = new Design.Equipment { Nudge = 100 };
        Rows.Equipments[2] = new Design.Equipment { HP = 100 };
        Rows.Equipments[3] = new Design.Equipment { HitSpeedUP = 1 };
        Rows.TileMaps["sea"] = new Design.TileMap { Length = 65536000 };
        Rows.Stages[1] = new Design.Stage
        {
            GameMode = Design.GameMode.Main,
            MileageMode = Design.MileageMode.MileNegative,
            DefaultMap = "sea",
            Milage = 1000,
            MinMapSpeed = 1,
            MaxMapSpeed = 1,
            MinMovingRate = 1,
            MaxMovingRate = 1,
            DefaultThrust = 100,
            DefaultBossTime = 60,
            MinTimeRate = 0.5,
            MaxTimeRate = 2,
            BTDR = 1,
            BTIR = 1,
            UnitLevel = new Design.UnitLVType { LV = 1 },
        };
        // The instance is static, so another arena replaces it for the whole process, and Dispose
        // leaves it set.
        ZentorDocument.Instance = Rows;
    }

    public Design.AllDataSheet Rows { get; }

    /// <summary>Made at the first use, from the rows as they are then.</summary>
    public ZWorld World => _world ??= ZWorld.Create(new ZWorldCreation
    {
        RandomSeed = Seed,
        Configuration = ZWorldConfig.FromDesign(Rows.BattleConfigs, 1),
    });

    public void Dispose() => _world?.Dispose();

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            World.NextFrame();
    }

    /// <summary>
    /// A fraction of a frame is cut off.
    /// </summary>
    public void Seconds(double seconds) => Frames((int)(seconds * FixedTime.FramesPerSecond));

    /// <summary>Random numbers that the battle has drawn since the last call, not counting the one that this method draws.</summary>
    public int Draws()
    {
        int next = World.ValueSelector.NextIndex(int.MaxValue);
        var twin = new VarientValueSelector(Seed);
        for (int i = 0; i < 10_000; i++)
        {
            if (twin.NextIndex(int.MaxValue) != next)
                continue;
            // The position in the sequence gives the count. If the battle drew 3 numbers before
            // the first call, the match is at i = 3, the result is 3 - 0 = 3, and _drawn becomes
            // 4. A second call right after it matches at 4 and returns 0.
            int draws = i - _drawn;
            _drawn = i + 1;
            return draws;
        }

        // The twin starts from the seed at each call, so the 10,000 cover the whole battle, not
        // just the time since the last call.
        throw new InvalidOperationException("The battle has drawn more numbers than this test expects.");
    }

    /// <summary>A body with one circle of radius 1.</summary>
    public static Design.Entity Body(Design.Layer layer, params ReadOnlySpan<long> skills)
    {
        var entity = new Design.Entity
        {
            SelfLayer = layer,
            AttackLayer = layer,
            Extensions = new Design.EntityExtensions { Colliders = { new Design.FCollider { R = 65536, K = 2 } } },
        };
        foreach (long skill in skills)
            entity.Skill.Add(skill);
        return entity;
    }

    /// <summary>A unit of 100 hit points that stays where it is. The enemy's unless it is told otherwise.</summary>
    public ZEntity Join(double x, double y, int side = ZWorld.EnemyGroupID, double damage = 0, params ReadOnlySpan<long> skills)
    {
        var unit = new Design.Unit { HP = 100, Entity = Body(Design.Layer.Air, skills) };
        unit.Entity.GCDamage = damage;
        ZEntity e = World.NewEntity(unit, new ZUnitLevel(ZLevel.One, default), ZTransformData.Top(new FVector2(x, y)), Fixed.Zero, null, 0);
        e.Group!.GroupID = side;
        return e;
    }

    /// <summary>A skill with one effect group.</summary>
    public long Skill(Design.EffectTarget target, Design.Effect effect, params ReadOnlySpan<Design.SkillTrigger> triggers)
    {
        var skill = new Design.Skill();
        foreach (Design.SkillTrigger trigger in triggers)
        {
            // Triggers come first because the target may need the number of one. With a fresh
            // counter, a single trigger gets 1001, target and effect share 1002 in their separate
            // tables, and the skill gets 1003.
            Rows.SkillTriggers[++_nextRow] = trigger;
            skill.SkillTriggerID.Add(_nextRow);
            // Links a Matched target to the first trigger that has an SCID; a number that is
            // already set stays. This writes into the caller's object, so one target given to two
            // skills would keep the trigger of the first.
            if (target.IST is { SkillTriggerID: 0 } && trigger.SCID != null)
                target.IST.SkillTriggerID = _nextRow;
        }

        Rows.EffectTargets[++_nextRow] = target;
        Rows.Effects[_nextRow] = effect;
        skill.EffectGroup.Add(new Design.EffectGroup { ETID = _nextRow, EID = { _nextRow } });
        Rows.Skills[++_nextRow] = skill;
        return _nextRow;
    }

    public long Condition(Design.SelectConditionType include, params ReadOnlySpan<Design.SelectConditionType> exclude)
    {
        var condition = new Design.SelectCondition { SelectType = include };
        foreach (Design.SelectConditionType type in exclude)
            condition.ExcludedType.Add(type);
        Rows.SelectConditions[++_nextRow] = condition;
        return _nextRow;
    }

    public static Design.EffectTarget Self => new() { ETSelf = 1 };

    /// <summary>Targets the entities that the skill's selection trigger matched.</summary>
    public static Design.EffectTarget Matched => new() { IST = new Design.InheritSkillTrigger() };

    /// <summary>
    /// Sets no SCID, so Skill doesn't link a Matched target to it.
    /// </summary>
    public static Design.SkillTrigger Every(double seconds, double first = 0) =>
        new() { CDT = new Design.CDType { ST = first, CD = seconds, OP = Design.Operation.Passive } };

    /// <summary>
    /// Symmetric about the origin: Box(4, 8) reaches from (-4, -8) to (4, 8).
    /// </summary>
    private static Design.RangedVector2 Box(double x, double y) =>
        new() { Min = new Design.Vector2 { X = -x, Y = -y }, Max = new Design.Vector2 { X = x, Y = y } };
}
