/*
 * Builds weapon mounts from design rows and hangs them on their entity. AddWeapon serves aircraft
 * and AddUnitEquipments serves units; both register a shot timing in the entity's group and pass
 * it to AddMounts, which creates the mounts and stores their design points. AttachEquipments reads
 * those positions back and links the mounts to the entity's transform, so it has to run after
 * them. The entity needs its attributes and its group, with both lists, beforehand.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>The weapons of aircraft and units, and the mounts that fire them.</summary>
public sealed partial class ZWorld
{
    public static Design.Equipment GetDesignEquipment(
        IReadOnlyList<Design.EquipmentLV> fromList, Design.Equipment.DataOneofCase dataCase, ZLevel lv)
    {
        // Levels count from 1: level 3 reads index 2, and a level past the end throws instead of
        // using the last row.
        if (lv.Current < 1 || lv.Current > fromList.Count)
            throw new ArgumentException($"no {dataCase} equipment of level {lv.Current}");
        long id = fromList[lv.Current - 1].Equipment;
        Design.Equipment row = DesignRows.Document.Equipments.Row(id, "equipment reference");
        return row.DataCase == dataCase ? row : throw new ArgumentException($"equipment #{id} is not case of ${dataCase}");
    }

    private static void AddUnitEquipments(Design.Unit dUnit, ZUnitLevel ulv, ZEntity e)
    {
        for (int i = 0; i < dUnit.EquipmentID.Count; i++)
        {
            Design.UnitEquipment row = DesignRows.Document.UnitEquipments.Row(dUnit.EquipmentID[i], "EnemyEquipment reference");
            var timing = ZSkillShotTiming.FromDesign(e, row.HitSpeed, Fixed.One, ZTags.NONE);
            // The timing joins the group even if the row has no weapon to mount.
            e.Group!.ShotTimings!.Add(timing);
            if (row.Weapon != null)
                AddMounts(e, dUnit.Entity, row.Weapon, ulv.LV, Fixed64.One, timing, ZTags.EQUIP_COMMON, null);
        }
    }

    private static void AddWeapon(
        ZEntity e, Design.Airplane airplane, Design.Weapon? row, ZLevel level, Fixed boost,
        ref ZEntityGroupWeapon weapon, int tag, Fixed fireRate)
    {
        // At level 0 or without a row the caller's weapon stays as it was.
        if (level.Current < 1 || row == null)
            return;
        Design.PlaneSlot slot = GetDesignEquipment(row.LV, Design.Equipment.DataOneofCase.PS, level).PS;
        Fixed coef = slot.Coef;
        if (coef == Fixed.Zero)
            coef = Fixed.One;
        // The boost adds a share of level 1's coefficient: 2 at this level, 1.5 at level 1 and a
        // boost of 0.5 give 2 + 0.75 = 2.75.
        if (boost != Fixed.Zero)
            coef += (Fixed)GetDesignEquipment(row.LV, Design.Equipment.DataOneofCase.PS, ZLevel.One).PS.Coef * boost;

        // Scales the damage the caller has already set, and must come before AddMounts, which
        // receives the scaled value.
        weapon.Damage *= coef;
        // One set per weapon, built on the aircraft's own; AddMounts makes this weapon's mounts
        // inherit from it.
        weapon.SharedAttr = new ZEntitySharedAttribute(e.Attributes!.Shared);
        weapon.Timing = ZSkillShotTiming.FromDesign(e, row.HitSpeed, fireRate, tag);
        e.Group!.ShotTimings!.Add(weapon.Timing);
        AddMounts(e, airplane.Entity, slot, level, weapon.Damage, weapon.Timing, tag, weapon.SharedAttr);
    }

    private static void AddMounts(
        ZEntity e, Design.Entity dEntity, Design.PlaneSlot slot, ZLevel level, Fixed64 damage,
        ZSkillShotTiming timing, int tag, ZEntitySharedAttribute? inherit)
    {
        for (int i = 0; i < slot.Def.Count; i++)
        {
            ZEntity mount;
            try
            {
                mount = ZEntity.FromDesign(slot.Def[i], level, damage, e.Attributes!, timing);
            }
            catch (Exception error)
            {
                // A mount that can't be built is logged and skipped, so the remaining ones are
                // still added.
                Log.Error(error, $"'{e.Asset}' goes without a weapon mount");
                continue;
            }

            mount.Tags = mount.Tags.Set(tag);
            mount.Group = e.Group;
            if (inherit != null)
                mount.Attributes!.Shared.Inherit = inherit;
            e.Group!.Equipments!.Add(mount);
            SetExtensionTransform(mount.Transform!, dEntity, NameOf(slot.Def[i].S));
        }
    }

    /// <summary>
    /// Attaches the mounts to their aircraft, at the position of their point but without its rotation. Units also keep their depth.
    /// </summary>
    private void AttachEquipments(ZEntity e, bool keepDepth)
    {
        foreach (ZEntity mount in e.Group!.Equipments!)
        {
            // Orientation is left unset and SetTransform overwrites the local rotation, which
            // drops the point's own. The position is copied here before that call writes to the
            // same field.
            var t = new ZTransformData
            {
                Origin = TransformOrigin.LocalSpace,
                Translate = mount.Transform!._localPosition,
                RndKind = ZTransformData.RandomKind.Position,
                Depth = keepDepth ? mount.Transform._localDepth : Fixed.Zero,
            };
            SetTransform(mount, e, t);
        }
    }
}
