/*
 * Builds units and the player's aircraft from design rows, together with their weapons, drops,
 * buffs and carried units. NewEntity makes the entity and its group first, because later steps use
 * them, then lets it join through Enter and adds carried units last; for these, AddCarriedUnits
 * and CarryUnits lead back into NewEntity. The _building list follows that recursion and ends it
 * when a unit comes up inside itself. NewAircraft is a separate path that sets pilot, armor and
 * weapons and doesn't recurse.
 */
using Google.Protobuf.Collections;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Builds units, weapons and shots from design rows.</summary>
public sealed partial class ZWorld
{
    /// <summary>
    /// Far more than any battle needs. It stops design rows that create each other without end before the memory is full.
    /// </summary>
    private const int MaxEntities = 4000;

    /// <summary>The units being built, each carried by the one before.</summary>
    private readonly List<Design.Unit> _building = [];

    /// <summary>Skills may not add entities any more.</summary>
    public bool IsCrowded => Entities.Count >= MaxEntities;

    /// <summary>
    /// Makes a unit with its weapons and the units that it carries. It joins at once, or later if its entrance takes time.
    /// </summary>
    /// <param name="withParent">The entity to which <paramref name="t"/> is relative.</param>
    /// <param name="initialPhases">Bits of <see cref="ZEntityPhases"/>.</param>
    public ZEntity NewEntity(
        Design.Unit dUnit, ZUnitLevel ulv, in ZTransformData t, Fixed minDelay, ZEntity? withParent, int initialPhases)
    {
        // Looks through the whole chain of carriers: if A carries B and B carries A, the second A
        // fails here. Siblings of the same row are fine, since each leaves the list when it is
        // finished. For a nested unit, AddCarriedUnits catches the exception, so the outer
        // carriers survive.
        if (_building.Contains(dUnit))
            throw new ArgumentException("a unit carries itself");
        _building.Add(dUnit);
        try
        {
            ZEntity e = ZEntity.FromDesign(dUnit, ulv);
            AddDropItems(dUnit, e);
            e.Tags = e.Tags.Set(ZTags.UNIT | ZTags.AIRCRAFT | (dUnit.UnitType == Design.UnitType.Boss ? ZTags.BOSS : 0));
            e.Phases = e.Phases.Set(initialPhases);
            // Units made here go to the enemy side. The group has to exist before Enter, which
            // walks its Equipments.
            e.Group = NewGroup(e, EnemyGroupID);
            e.Attributes!.Score = dUnit.Score;
            AddUnitEquipments(dUnit, ulv, e);
            SetTransform(e, withParent, t);
            AttachEquipments(e, keepDepth: true);

            // An endless run's next boss may come just after its end, and would count as a whole one.
            bool isTooLate = e.Tags.Any(ZTags.BOSS) && Flags.Any(ZWorldFlags.Reacting);
            if (e.Attributes.Score > Fixed.Zero && !isTooLate)
                CalcuateScore?.IncreaseNewEntity(e);
            // The delay is handed on as the least delay of the carried units, so that none of them
            // joins before its carrier.
            Fixed delay = Enter(dUnit.Entity, e, minDelay);
            if (dUnit.CarryID.Count > 0)
                AddCarriedUnits(dUnit, ulv, e, delay);
            return e;
        }
        finally
        {
            // Runs after an exception too; otherwise the row would stay listed and its next unit
            // would be refused as carrying itself. The last item is the right one, because nested
            // calls have removed theirs by now.
            _building.RemoveAt(_building.Count - 1);
        }
    }

    /// <summary>Makes an aircraft of the player's team. The caller shows it and lets it join.</summary>
    public ZEntity NewAircraft(in AircraftInfo info, RepeatedField<long>? defaultSkills)
    {
        ZEntity e = ZEntity.FromAircraft(info, defaultSkills);
        var weapons = ZEntityGroupAttributes.FromDesign(info.Aircraft);
        SetPilot(e.Attributes!, info.Pilot);
        e.Tags = e.Tags.Set(ZTags.AIRCRAFT);
        e.Group = NewGroup(e, info.GroupID);
        e.Group.WingmanID = info.Pilot.WingManID;
        // May be assigned before the weapons are added: it is a class, so the slots that AddWeapon
        // gets by ref below belong to the same object.
        e.Group.Attributes = weapons;

        // Supports carry neither tag and get no such force here.
        if (e.Tags.Any(ZTags.LEAD | ZTags.WINGMAN)) // drops that come near fly to them
        {
            e.Force = new ZForce
            {
                Layer = ZLayers.DROP,
                Type = ZForce.Types.Magnetic,
                VectorArg = Config.AircraftForceVectorArg,
                Intensity = Config.AircraftForceIntensity,
            };
        }

        RepeatedField<Design.EquipmentLV> fireControls = info.Aircraft.FireControl;
        // The rate of the fire control's level plus a boosted share of the level 1 rate: 0.2 at
        // the level, 0.1 at level 1 and a boost of 0.5 give 0.25. All three weapons receive the
        // same sum.
        Fixed fireRate = GetDesignEquipment(fireControls, Design.Equipment.DataOneofCase.HitSpeedUP, info.FireControlLevel).HitSpeedUP;
        if (info.FireControlBoost != Fixed.Zero)
            fireRate += (Fixed)GetDesignEquipment(fireControls, Design.Equipment.DataOneofCase.HitSpeedUP, ZLevel.One).HitSpeedUP
                * info.FireControlBoost;

        // At level 0 the hit points stay as FromAircraft left them.
        if (info.ArmorLevel.Current >= 1)
        {
            RepeatedField<Design.EquipmentLV> armors = info.Aircraft.Armor;
            Fixed64 hp = GetDesignEquipment(armors, Design.Equipment.DataOneofCase.HP, info.ArmorLevel).HP;
            if (info.ArmorBoost != Fixed.Zero)
                hp += (Fixed64)GetDesignEquipment(armors, Design.Equipment.DataOneofCase.HP, ZLevel.One).HP * info.ArmorBoost;
            // The aircraft starts with full hit points, in a range from 0 to hp.
            e.Attributes!.HP = new ClampedFixed64(hp, Fixed64.Zero, hp);
        }

        AddWeapon(e, info.Aircraft, info.Aircraft.Gun, info.MachineGunLevel,
            info.MachineGunBoost, ref weapons.MachineGun, ZTags.EQUIP_MACHINEGUN, fireRate);
        AddWeapon(e, info.Aircraft, info.Aircraft.Missile, info.MissileLevel,
            info.MissileBoost, ref weapons.Missile, ZTags.EQUIP_MISSLE, fireRate);
        AddWeapon(e, info.Aircraft, info.Aircraft.Rocket, info.RocketLevel,
            info.RocketBoost, ref weapons.Rocket, ZTags.EQUIP_ROCKET, fireRate);
        AttachEquipments(e, keepDepth: false);
        return e;
    }

    public void AddDefaultBuffs(ZEntity entity, RepeatedField<long> buffs, ZLevel lv)
    {
        for (int i = 0; i < buffs.Count; i++)
        {
            // Caught for each buff, so that a faulty one is logged and the buffs after it are
            // still added.
            try
            {
                ZBuffHandler.AddDefault(entity, buffs[i], lv);
            }
            catch (Exception error)
            {
                Log.Error(error, $"'{entity.Asset}' goes without buff #{buffs[i]}");
            }
        }
    }

    /// <summary>
    /// Needs the entity's Skills list to exist, unless the unit has no drop tables and the method
    /// returns at once.
    /// </summary>
    public void AddDropItems(Design.Unit dUnit, ZEntity toEntity)
    {
        if (dUnit.BattleDrop.Count == 0)
            return;
        // Keyed by reference because protobuf messages hash and compare by their whole content,
        // while here the row object itself is the key.
        Dictionary<Design.Unit, ZSkill> skills = Config.BattleItem.DropSkills ??= new(ReferenceEqualityComparer.Instance);
        // Only the first unit of a row pays for converting the drop tables. If that throws,
        // nothing is stored, and the next unit of the row tries again.
        if (!skills.TryGetValue(dUnit, out ZSkill? skill))
            skills[dUnit] = skill = ZSkill.CreateDrop(dUnit.BattleDrop, Config.BattleItem);
        toEntity.Skills!.Add(skill.Twin());
    }

    /// <summary>Makes the units of one carry record on their carrier's equip point.</summary>
    internal void CarryUnits(ZEntity carrier, Design.CarryUnit data, ZUnitLevel ulv, Fixed minDelay)
    {
        string key = NameOf(data.S);
        // Checked before the loop, so a missing point leaves out all units of this record. The
        // ArgumentException is the type that AddCarriedUnits catches.
        if (carrier.Extensions == null || !carrier.Extensions.EquippedPoints.TryGetValue(key, out Design.FTransform? point))
            throw new ArgumentException($"missing equip point '{key}' with prefab '{carrier.Asset}'");

        // Relative to the carrier, which NewEntity receives as the parent. Rotation and depth are
        // stored as raw fixed-point numbers, so they go through FromRaw instead of a conversion.
        var t = new ZTransformData
        {
            Origin = TransformOrigin.LocalSpace,
            Translate = RawPosition(point),
            Orientation = Fixed.FromRaw((int)point.Rotation),
            RndKind = ZTransformData.RandomKind.Position,
            Depth = Fixed.FromRaw((int)point.Depth),
        };
        ZEntityGroup group = carrier.Group!;
        // Rented at the first carry record and shared by the later ones; the group's Dispose
        // returns it to the pool.
        group.Carries ??= PoolFactory.RentList<ZEntity>();
        for (int i = 0; i < data.UID.Count; i++)
        {
            Design.Unit row = DesignRows.Document.Units.Row(data.UID[i], "Unit reference");
            ZEntity carried = NewEntity(row, ulv, t, minDelay, carrier, 0);
            // Set once NewEntity has returned, so a unit that joins at once does so before its
            // Carrier and the Escapable bit are in place.
            carried.Group!.Carrier = carrier;
            if (data.Separate)
                carried.Phases = carried.Phases.Set(ZEntityPhases.Escapable);
            group.Carries.Add(carried);
        }
    }

    /// <summary>
    /// Takes the group and two of its lists from pools; the group's Dispose gives the lists back.
    /// Carries stays null, as only carriers need it.
    /// </summary>
    private static ZEntityGroup NewGroup(ZEntity aircraft, int side)
    {
        ZEntityGroup group = Reused<ZEntityGroup>.Rent();
        group.GroupID = side;
        group.Aircraft = aircraft;
        group.Equipments = PoolFactory.RentList<ZEntity>();
        group.ShotTimings = PoolFactory.RentList<ZSkillShotTiming>();
        return group;
    }

    /// <summary>
    /// Copies the growth inputs as well as the results. The two critical results go to the Shared
    /// part, the shooting technique to the attributes themselves.
    /// </summary>
    private static void SetPilot(ZEntityAttr attributes, in ZPilotInfo pilot)
    {
        attributes.WingmanID = pilot.WingManID;
        attributes.WingmanLevel = pilot.WingManLV;
        attributes.MinShootingTechnique = pilot.PlayerMinST;
        attributes.ShootingTechniqueGrowing = pilot.PlayerSTGrowing;
        attributes.MinCriticalProb = pilot.PlayerMinCP;
        attributes.CriticalProbGrowing = pilot.PlayerCPGrowing;
        attributes.MinCriticalMultiplier = pilot.PlayerMinCM;
        attributes.CriticalMultiplierGrowing = pilot.PlayerCMGrowing;
        attributes.ShootingTechnique = pilot.PlayerShootingTechnique;
        attributes.Shared.CriticalProb = pilot.PlayerCriticalProb;
        attributes.Shared.CriticalMultiplier = pilot.PlayerCriticalMultiplier;
    }

    /// <returns>The delay with which the unit joins.</returns>
    private Fixed Enter(Design.Entity dEntity, ZEntity e, Fixed minDelay)
    {
        bool isDelayed = TryGetEventDelayed(dEntity, ZEntityEventKind.WillJoin, out Fixed delay);
        // Joins at once only if the unit has no delayed entrance of its own and the caller asks
        // for no delay.
        if (!isDelayed && minDelay <= Fixed.Zero)
        {
            JoinEntityWithPerformance(e, ZEntityEventKind.WillJoin);
            // The mounts join after their owner but at the same moment; the delayed path below
            // gives them the same time for that reason.
            foreach (ZEntity mount in e.Group!.Equipments!)
                JoinEntityWithPerformance(mount, ZEntityEventKind.WillJoin);
            return Fixed.Zero;
        }

        // The longer wait wins: a carrier's delay of 2 and an own delay of 1 give 2, while an own
        // delay of 3 stays 3.
        delay = Fixed.Max(minDelay, delay);
        Fixed at = Timer.Now + delay;
        JoinEntityDelayedWithPerformance(e, at, ZEntityEventKind.WillJoin);
        foreach (ZEntity mount in e.Group!.Equipments!)
            JoinEntityDelayedWithPerformance(mount, at, ZEntityEventKind.WillJoin);
        return delay;
    }

    /// <summary>
    /// Adds the units that a unit carries. A faulty row only leaves out its own units: the carrier is in the battle by now.
    /// </summary>
    private void AddCarriedUnits(Design.Unit dUnit, ZUnitLevel ulv, ZEntity e, Fixed delay)
    {
        for (int i = 0; i < dUnit.CarryID.Count; i++)
        {
            // Caught for each record: units that were made before the faulty one stay, the rest of
            // that record is skipped, and the next record goes on. Exceptions other than
            // ArgumentException still reach the caller.
            try
            {
                CarryUnits(e, dUnit.CarryID[i], ulv, delay);
            }
            catch (ArgumentException error)
            {
                Log.Error(error, $"'{e.Asset}' comes without a unit that it should carry");
            }
        }

        // Called once after the last record, even if some of them failed.
        e.Behaviour?.JoinCarries();
    }
}
