/*
 * Gives each trait of an entity a bit of its own, so that one int holds several and a test with
 * Any against a union such as EQUIP_ALL or PROJ_ALL matches each of its members. A boss from
 * NewEntity, for example, gets UNIT, AIRCRAFT and BOSS: 16384 + 1 + 1024 = 17409.
 */
namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZEntity.Tags"/>: what an entity is.</summary>
public static class ZTags
{
    public const int NONE = 0;
    public const int AIRCRAFT = 1;
    public const int EQUIP_MACHINEGUN = 2;
    public const int EQUIP_ROCKET = 4;
    public const int EQUIP_MISSLE = 8;
    public const int EQUIP_COMMON = 16;
    public const int EQUIP_ALL = EQUIP_MACHINEGUN | EQUIP_ROCKET | EQUIP_MISSLE | EQUIP_COMMON;
    public const int BULLET = 32;
    public const int ROCKET = 64;
    public const int MISSILE = 128;
    public const int PROJ_ALL = BULLET | ROCKET | MISSILE;
    public const int DROP = 256;
    public const int BOSS = 1024;
    public const int LEAD = 2048;
    public const int WINGMAN = 4096;
    public const int SUPPORT = 8192;
    public const int UNIT = 16384;
}
