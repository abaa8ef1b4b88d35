/*
 * Assembles units, aircraft, weapon mounts, shots and drops from their rows. Units, shots and
 * drops pass through the shared FromDesign for an entity row and then add or replace what is
 * particular to them; aircraft start from FromRecord, and weapon mounts from a bare Rent. Where
 * skills come from a row, they are first added and then parsed in a single pass. Most parts are
 * rented from pools, to which the entity gives them back when it is disposed, leaves or is reused.
 */
using Google.Protobuf.Collections;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Builds entities from design rows. They haven't joined the world yet.</summary>
public sealed partial class ZEntity
{
    /// <summary>
    /// Parses as a side effect: RemoveAll calls it once for each skill, so one pass both parses the
    /// skills and drops those that fail.
    /// </summary>
    private static readonly Predicate<ZSkill> _cannotParse = skill => !ZSkill.TryParseDesign(skill);

    /// <summary>Builds the parts that all entities from an entity row have.</summary>
    /// <param name="creationFlags">Bits of <see cref="ZEntityCreation"/>.</param>
    public static ZEntity FromDesign(Design.Entity dEntity, ZLevel skillLv, int creationFlags)
    {
        // Arguments are evaluated from left to right, so a missing entity record meets the clear
        // exception in AssetOf before Skill.Count is read.
        ZEntity e = FromRecord(dEntity, AssetOf(dEntity), dEntity.Skill.Count);
        // Parts that aren't asked for stay null. Without ATTRIBUTES the row's contact damage is
        // skipped too, since SetContactDamage has nowhere to put it.
        if ((creationFlags & ZEntityCreation.ATTRIBUTES) != 0)
            e.Attributes = Reused<ZEntityAttr>.Rent();
        if ((creationFlags & ZEntityCreation.DETERMINES) != 0)
            e.Determines = PoolFactory.RentList<ZDetermineInfo>();

        e.AddSkills(dEntity.Skill, skillLv);
        // No weapon clock is shared here. Nothing catches an exception, so one costs the whole
        // entity; ZEntityWaver.Spawn logs it and the wave goes on.
        e.ParseSkills(null);
        e.SetContactDamage(dEntity);
        if (dEntity.PassiveActivation)
            e.Phases = e.Phases.Set(ZEntityPhases.Inactive);
        // Skills, contact damage and phase are set by now, but a unit's HP and the movement of
        // units, shots and drops follow only after this method has returned.
        ZBuffHandler.CreateDefaults(e, dEntity, skillLv);
        return e;
    }

    /// <summary>
    /// Bypasses the FromDesign for entity rows, so PassiveActivation isn't read and no default
    /// buffs are made here.
    /// </summary>
    public static ZEntity FromAircraft(in AircraftInfo info, RepeatedField<long>? defaultSkills)
    {
        Design.Entity dEntity = info.Aircraft.Entity;
        // Null and empty both mean no skin, and the entity's own asset is used.
        string skin = info.Skin.OverridePrefab ?? "";
        ZLevelID[] pilotSkills = info.Pilot.SkillArray ?? [];
        // The sum is only the list's initial capacity; default skills may still make it grow.
        ZEntity e = FromRecord(
            dEntity, skin.Length > 0 ? skin : AssetOf(dEntity), dEntity.Skill.Count + info.Skills.Length + pilotSkills.Length);
        e.Tags = info.Tags;
        e.Attributes = Reused<ZEntityAttr>.Rent();
        e.Determines = PoolFactory.RentList<ZDetermineInfo>();

        // The list's order is aircraft row, equipped skills, pilot, defaults. Skills from plain
        // ids start at level one, the others bring their own level.
        e.AddSkills(dEntity.Skill, ZLevel.One);
        foreach (ZLevelID skill in info.Skills)
            e.AddSkill(skill.ID, skill.LV);
        foreach (ZLevelID skill in pilotSkills)
            e.AddSkill(skill.ID, skill.LV);
        if (defaultSkills != null)
            e.AddSkills(defaultSkills, ZLevel.One);
        e.Skills!.RemoveAll(_cannotParse); // without its aircraft the player has no battle
        e.SetContactDamage(dEntity);
        return e;
    }

    public static ZEntity FromDesign(Design.Unit dUnit, ZUnitLevel ulv)
    {
        // COMMON has to include ATTRIBUTES, because the HP below is written without a null check.
        ZEntity e = FromDesign(dUnit.Entity, ulv.LV, ZEntityCreation.COMMON);
        Fixed64 hp = dUnit.HP;
        // The growth argument is the base HP times the formula: HP 1000 with a formula of 0.1
        // passes 100.
        hp = ulv.HPLV.GetPositiveGrowingResult(hp, hp * (Fixed64)dUnit.HpFormula);
        // The same number is the value and the upper bound, so the unit starts with full health.
        e.Attributes!.HP = new ClampedFixed64(hp, Fixed64.Zero, hp);
        e.Move = StraightAhead(dUnit.Speed);
        if (dUnit.SAffected)
            e.Move.Kinds = ZMoveKinds.AffectsByMoveRate;
        if (dUnit.AIID.Count > 0)
        {
            MapField<long, Design.UnitAI> sheet = DesignRows.Document.UnitAIs;
            e.AI = [.. dUnit.AIID.Select(id => ZUnitAI.FromDesign(sheet.Row(id, "UnitAI reference"), AIActionKind.UnitAction))];
        }

        return e;
    }

    /// <summary>A weapon mount.</summary>
    /// <param name="dmgModifier">The weapon's damage, of which the mount has its share.</param>
    /// <param name="timingObj">The weapon's clock.</param>
    public static ZEntity FromDesign(
        Design.PlaneSlotItem dItem, ZLevel lv, Fixed64 dmgModifier, ZEntityAttr ownerAttr, ZSkillShotTiming timingObj)
    {
        ZEntity e = Rent();
        e.Asset = dItem.P.ToString();
        e.Attributes = Reused<ZEntityAttr>.Rent();
        // With a share of 0.5 and a weapon damage of 200 the mount gets 100.
        e.Attributes.Damage = (Fixed64)dItem.D * dmgModifier;
        // Handed on twice: from the owner to the mount here, and from the launcher to its shot
        // when that is built.
        e.Attributes.ShootingTechnique = ownerAttr.ShootingTechnique;
        e.Attributes.Shared.InheritDamageMultiplier = dItem.D;
        e.Collider = Reused<ZCollider>.Rent();
        e.Collider.Layer = ZLayers.EQUIPMENT;
        e.Skills = PoolFactory.RentList<ZSkill>(dItem.SKILL.Count);
        e.Determines = PoolFactory.RentList<ZDetermineInfo>();
        e.AddSkills(dItem.SKILL, lv);
        // Each skill of the mount gets the same clock.
        e.ParseSkills(timingObj);
        return e;
    }

    /// <summary>A shot. It carries its launcher's buffs as they are now.</summary>
    public static ZEntity FromDesign(ZEntity owner, Design.Projectile dProjectile, ZLevel skillLv)
    {
        ZEntity e = FromDesign(dProjectile.Entity, skillLv, ZEntityCreation.COMMON);
        // The launcher must still be in the battle: shots and mounts lose their attributes in
        // Leave.
        ZEntityAttr launcher = owner.Attributes!;
        Fixed64 damage = launcher.Damage;
        ZEntitySharedAttribute shared = launcher.Shared;
        // Only an aircraft that fires by itself takes its values from the group's weapons; mounts
        // and units use their own attributes.
        ZEntityGroupAttributes? weapons = owner.Tags.Any(ZTags.AIRCRAFT) ? owner.Group?.Attributes : null;
        // Another kind leaves Tags at 0 and keeps the launcher's own damage and shared attributes.
        switch (dProjectile.Kind)
        {
            case Design.ProjectileKind.Rocket:
                e.Tags = ZTags.ROCKET;
                From(weapons?.Rocket);
                break;
            case Design.ProjectileKind.Missile:
                e.Tags = ZTags.MISSILE;
                From(weapons?.Missile);
                break;
            case Design.ProjectileKind.Gun:
                e.Tags = ZTags.BULLET;
                From(weapons?.MachineGun);
                break;
        }

        e.Move = StraightAhead(dProjectile.Speed);
        ZEntityAttr attributes = e.Attributes!;
        // With damage 100, buffs of 20 and ByLauncher 0.5 the shot gets 60; a ByLauncher of 0 or
        // less counts as 1 and gives 120. If neither case is set, the contact damage from the
        // entity row remains.
        switch (dProjectile.PGCDamageCase)
        {
            case Design.Projectile.PGCDamageOneofCase.ByValue:
                attributes.Damage = dProjectile.ByValue;
                break;
            case Design.Projectile.PGCDamageOneofCase.ByLauncher:
                Fixed64 factor = dProjectile.ByLauncher > 0 ? dProjectile.ByLauncher : Fixed64.One;
                attributes.Damage = (damage + shared.TotalBuffedDamageValue) * factor;
                break;
        }

        attributes.Shared.CriticalProb = shared.TotalCriticalProbValue;
        attributes.Shared.CriticalMultiplier = shared.TotalCriticalDamageValue;
        // Comes from the launcher itself, even when the damage and critical values came from a
        // weapon of the group.
        attributes.ShootingTechnique = launcher.ShootingTechnique;
        return e;

        // Overwrites the captured damage and shared, so it has to run before they are used below;
        // with null both stay the launcher's.
        void From(ZEntityGroupWeapon? weapon)
        {
            if (weapon is not { } source)
                return;
            damage = source.Damage;
            shared = source.SharedAttr ?? shared; // an aircraft without this weapon has no attributes for it
        }
    }

    /// <summary>An item to pick up: it drifts, bounces off the sides and is lost at the bottom.</summary>
    public static ZEntity CreateDrop(in ItemProb item)
    {
        ZEntity e = FromDesign(item.Entity, item.Level, ZEntityCreation.DROP);
        e.Move = Reused<ZMove>.Rent();
        e.Move.ReboundInnerBounds = ZBoundEdges.LeftRight;
        e.Move.DisposeOnOutOfEdges = ZBoundEdges.Bottom;
        e.MoveModifier = Reused<ZMoveModifier>.Rent();
        e.MoveModifier.Attribute = ZMoveModifierAttributes.AffectsByForce;
        e.MoveModifier.ForceLayers = ZLayers.DROP;
        return e;
    }

    /// <summary>Hurts every opponent that the entity touches.</summary>
    public static void AddCollideToEnemySkill(ZEntity e)
    {
        // Needs a collider whose AtkLayer is already set, since the layer is read now. One match
        // is enough to trigger, and the damage goes to the targets that the trigger found.
        var touched = new SkillSelectConditionTrigger
        {
            Case = Design.NumberCondition.CatOneofCase.Number,
            MatchesRequired = 1,
            Expr = new SelectConditionExpression
            {
                Layers = e.Collider!.AtkLayer,
                CondSeq =
                [
                    new SelectConditionPair { Include = new SelectCampCondition { Camp = Design.Camp.Opponent } },
                    new SelectConditionPair { Include = SelectCollideCondition.Default },
                ],
            },
        };
        (e.Skills ??= PoolFactory.RentList<ZSkill>()).Add(new ZSkill
        {
            Owner = e,
            Triggers = [touched],
            EffectGroups = [new EffectGroup { Target = new EffectFromTriggerTarget(), Effects = [new ZEffectDamage()] }],
        });
    }

    private static ZEntity FromRecord(Design.Entity dEntity, string asset, int skills)
    {
        ZEntity e = Rent();
        e.Asset = asset;
        e.Identifier = ZEntityIdentifier.FromDesign(dEntity.Identifier);
        // The row's own object, not a copy: a change made through the entity would reach others
        // built from the same row.
        e.Extensions = dEntity.Extensions;
        e.Skills = PoolFactory.RentList<ZSkill>(skills);
        e.Collider = Reused<ZCollider>.Rent();
        e.Collider.Layer = ZLayers.FromDesign(dEntity.SelfLayer);
        e.Collider.AtkLayer = ZLayers.FromDesign(dEntity.AttackLayer);
        // Without extensions the collider has layers but gets no shapes or bounds here.
        if (dEntity.Extensions is { Colliders: var shapes })
        {
            for (int i = 0; i < shapes.Count; i++)
                e.Collider.Colliders!.Add(ZUtil.FromDesign(shapes[i]));
            if (dEntity.Extensions.Bounds != null)
                e.Collider.Bounds = ZUtil.FromDesign(dEntity.Extensions.Bounds);
        }

        return e;
    }

    /// <summary>
    /// An unset prefab is allowed and gives an empty name, whereas a missing record or an unknown
    /// case throws. A numeric id becomes its digits, such as 12 to "12".
    /// </summary>
    private static string AssetOf(Design.Entity? dEntity) => dEntity?.PrefabTypeCase switch
    {
        null => throw new ArgumentException("a row has no entity record"),
        Design.Entity.PrefabTypeOneofCase.Prefab => dEntity.Prefab,
        Design.Entity.PrefabTypeOneofCase.PrefabID => dEntity.PrefabID.ToString(),
        Design.Entity.PrefabTypeOneofCase.None => "",
        _ => throw new ArgumentException($"Entity.PrefabType '{(int)dEntity.PrefabTypeCase}' not supported"),
    };

    /// <summary>
    /// Forward is +y in the entity's own frame, so the speed goes into y alone; leaving by any edge
    /// disposes the entity.
    /// </summary>
    private static ZMove StraightAhead(Fixed speed)
    {
        ZMove move = Reused<ZMove>.Rent();
        move.DisposeOnOutOfEdges = ZBoundEdges.All;
        move.VectorArg = new FVector2(Fixed.Zero, speed);
        return move;
    }

    private void AddSkill(int id, ZLevel level) => Skills!.Add(ZSkill.Create(id, level, this));

    /// <summary>
    /// Rows hold 64-bit ids but skills take an int, so the ids must fit into 32 bits.
    /// </summary>
    private void AddSkills(RepeatedField<long> ids, ZLevel level)
    {
        for (int i = 0; i < ids.Count; i++)
            AddSkill((int)ids[i], level);
    }

    /// <summary>Only once all skills are there.</summary>
    private void ParseSkills(ZSkillShotTiming? timing)
    {
        // Parsing mustn't add to or remove from Skills, or this enumeration throws.
        foreach (ZSkill skill in Skills!)
            ZSkill.ParseDesign(skill, timing);
    }

    /// <summary>
    /// A row value of 0 or less leaves the damage as it is.
    /// </summary>
    private void SetContactDamage(Design.Entity dEntity)
    {
        if (dEntity.GCDamage > 0 && Attributes != null)
            Attributes.Damage = dEntity.GCDamage;
    }
}
