/*
 * Measures one logical frame of a world whose load must stay constant. Setup builds a small design
 * sheet, fills the world with units and shots of both sides, and runs frames until it has settled.
 * Each shot carries a skill that looks for colliding opponents, which makes collision search part
 * of every frame. Frame is both the warm-up step and the measured method.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Battle;

namespace Zentor.Benchmarks;

/// <summary>
/// A busy frame with 200 entities. Three quarters are shots from both sides, which move and look for collisions but find none, so
/// that the frame stays as busy. Limit: 250 µs, no allocations.
/// </summary>
[MemoryDiagnoser]
public class BattleFrameBenchmarks
{
    private ZWorld _world = null!;

    [Params(200, 1000)]
    public int Entities { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        // The sheet has to be in place first, since Unit and Shot take their rows from this
        // instance.
        ZentorDocument.Instance = Rows();
        _world = ZWorld.Create(new ZWorldCreation { RandomSeed = 1, Configuration = BattleRunner.DesignConfig(1) });
        // Fixed seeds here and in the world give each run the same places and speeds.
        var random = new System.Random(1);
        for (int i = 0; i < Entities; i++)
        {
            // Each eight entities hold one unit and three shots per side: 0 to 3 are enemies, 4 to
            // 7 allies, and 0 and 4 are the units.
            bool shot = i % 4 != 0, enemy = i % 8 < 4;
            ZEntity e = shot ? Shot() : Unit();
            e.Group!.GroupID = enemy ? ZWorld.EnemyGroupID : ZWorld.AllyGroupID;
            // Shots fly in the gaps between the rows of units.
            e.Transform!.worldPosition = new FVector2(random.NextDouble() * 8 - 4, shot ? 2 * (i % 6) - 5.0 : 2 * (i % 7) - 6.0);
            // Nothing may be removed at an edge, so entities turn back at the left and right
            // instead.
            e.Move!.DisposeOnOutOfEdges = ZBoundEdges.None;
            e.Move.ReboundInnerBounds = ZBoundEdges.LeftRight;
            // The vertical part stays zero. Units keep to the even heights from -6 to 6 and shots
            // to the odd ones from -5 to 5, so they never meet, whatever their sideways speed.
            e.Move.VectorArg = new FVector2(random.NextDouble() * 4 - 2, Fixed.Zero);
        }

        // These frames let lists and pools grow to their working size before anything is measured,
        // and give a misplaced shot time to hit.
        for (int i = 0; i < 200; i++)
            Frame();
        // A hit triggers the shot's deadly effect, so a changed count reveals that the load has
        // shrunk.
        if (_world.Entities.Count != Entities)
            throw new InvalidOperationException("somebody was hit: the frame isn't as busy as it should be");
    }

    [Benchmark]
    public void Frame()
    {
        _world.NextFrame();
        // Commands pile up from frame to frame unless somebody takes them away, and the growing
        // list would be measured too.
        _world.Commands.Clear();
    }

    private ZEntity Unit() =>
        _world.NewEntity(ZentorDocument.Instance!.Units[1], new ZUnitLevel(ZLevel.One, default), default, Fixed.Zero, null, 0);

    /// <summary>
    /// The owner only lends its attributes and never joins the world. The shot gets a group of its
    /// own before it joins, and Setup writes the side into that group afterwards.
    /// </summary>
    private ZEntity Shot()
    {
        ZEntity owner = new() { Attributes = new ZEntityAttr() };
        ZEntity shot = ZEntity.FromDesign(owner, ZentorDocument.Instance!.Projectiles[1], ZLevel.One);
        shot.Group = new ZEntityGroup { Aircraft = shot };
        _world.JoinEntity(shot);
        return shot;
    }

    /// <summary>
    /// The rows refer to each other by ID: projectile 1 has skill 1, whose trigger 1 needs at least
    /// one match of conditions 1 and 2, an opponent that collides. Only then does effect 1 strike
    /// target 1, the shot itself. A changed ID breaks this chain.
    /// </summary>
    private static Design.AllDataSheet Rows()
    {
        Design.Entity Body(Design.Layer self, int radius) => new()
        {
            SelfLayer = self,
            AttackLayer = Design.Layer.Ags,
            Extensions = new Design.EntityExtensions { Colliders = { new Design.FCollider { R = radius, K = 2 } } },
        };
        var rows = new Design.AllDataSheet
        {
            BattleConfigs = new Design.BattleConfig
            {
                GC = 100,
                Leader = new Design.AircraftInfo { AircraftID = 1 },
                UserMoveEdges = new Design.RangedVector2 { Min = new() { X = -4, Y = -8 }, Max = new() { X = 4, Y = 8 } },
                AreaEdges = new Design.RangedVector2 { Min = new() { X = -8, Y = -12 }, Max = new() { X = 8, Y = 16 } },
            },
            Airplanes = { [1] = new Design.Airplane { Entity = Body(Design.Layer.Air, 20000) } },
            TileMaps = { ["sea"] = new Design.TileMap { Length = 65536000 } },
            Stages =
            {
                [1] = new Design.Stage
                {
                    DefaultMap = "sea", MinMapSpeed = 1, MaxMapSpeed = 1, MinMovingRate = 1, MaxMovingRate = 1, DefaultBossTime = 60,
                    DefaultThrust = 1, MinTimeRate = 1, MaxTimeRate = 1, BTDR = 1, BTIR = 1, Milage = 1000,
                },
            },
            SkillTriggers =
            {
                [1] = new Design.SkillTrigger
                {
                    SCID = new Design.SelectConditionID
                    {
                        Layer = Design.Layer.AttackLayer, ID = { 1, 2 }, NC = new Design.NumberCondition { Number = 1 },
                    },
                },
            },
            SelectConditions =
            {
                [1] = new Design.SelectCondition { SelectType = new Design.SelectConditionType { Camp = Design.Camp.Opponent } },
                [2] = new Design.SelectCondition { SelectType = new Design.SelectConditionType { Col = 1 } },
            },
            EffectTargets = { [1] = new Design.EffectTarget { ETSelf = 1 } },
            Effects = { [1] = new Design.Effect { DirectDeath = 1 } },
            Skills =
            {
                [1] = new Design.Skill { SkillTriggerID = { 1 }, EffectGroup = { new Design.EffectGroup { ETID = 1, EID = { 1 } } } },
            },
        };
        rows.Units[1] = new Design.Unit { HP = 100, Entity = Body(Design.Layer.Air, 20000) };
        rows.Projectiles[1] = new Design.Projectile { Entity = Body(Design.Layer.P, 10000), Kind = Design.ProjectileKind.Gun };
        rows.Projectiles[1].Entity.Skill.Add(1);
        return rows;
    }
}
