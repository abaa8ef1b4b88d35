/*
 * Holds the three weapon slots of one aircraft and passes buff resets and disposal on to their
 * shared attributes. FromDesign fills in only the damage, so SharedAttr stays null until other
 * code sets it, and both ResetBuff and Dispose skip such slots.
 */
namespace Zentor.Battle;

public sealed class ZEntityGroupAttributes : SharedObject<ZEntityGroupAttributes>, IDisposable
{
    /// <summary>
    /// The slots are fields because each is a struct that NewAircraft passes by ref to be filled in
    /// place.
    /// </summary>
    public ZEntityGroupWeapon MachineGun;
    public ZEntityGroupWeapon Rocket;
    public ZEntityGroupWeapon Missile;

    public static ZEntityGroupAttributes FromDesign(Design.Airplane airplane) => new()
    {
        MachineGun = ZEntityGroupWeapon.FromDesign(airplane.Gun),
        Rocket = ZEntityGroupWeapon.FromDesign(airplane.Rocket),
        Missile = ZEntityGroupWeapon.FromDesign(airplane.Missile),
    };

    public void ResetBuff()
    {
        MachineGun.SharedAttr?.ResetBuff();
        Rocket.SharedAttr?.ResetBuff();
        Missile.SharedAttr?.ResetBuff();
    }

    public void Dispose()
    {
        MachineGun.SharedAttr?.Dispose();
        Rocket.SharedAttr?.Dispose();
        Missile.SharedAttr?.Dispose();
    }
}
