using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The elements of the leader's place.</summary>
public sealed class UILeaderFormation
{
    public UIButton AircraftBtn = null!;
    public UIButton SpEquipBtn = null!;
    public UIButton SkillABtn = null!;
    public UIButton SkillBBtn = null!;
    public UIMightInfo Might = null!;
    public UIMightInfo Speed = null!;
    public UIFormationAircraftInfo Aircraft = null!;
    public UIFormationSpEquipInfo SpEquip = null!;
    public UIFormationSkillInfo SkillA = null!;
    public UIFormationSkillInfo SkillB = null!;

    /// <summary>Shown when the place is empty and the player has nothing for it yet.</summary>
    public SceneObject SpEquipLock = null!, SkillALock = null!, SkillBLock = null!;
}
