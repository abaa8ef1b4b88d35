using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Hit points and shield over an entity.</summary>
public sealed class ZEntityHUDBehaviour : Component
{
    [FromTemplate]
    public UIImage ShieldImage { get; set; } = null!;

    [FromTemplate]
    public UIImage ArmorImage { get; set; } = null!;

    [FromTemplate]
    public SceneObject ShieldBar { get; set; } = null!;

    /// <summary>True for the bar of a stage's unit, false for that of an aircraft: each kind has its own pool.</summary>
    internal bool OfUnit { get; set; }

    public void Assign(ZEntityAttr attributes)
    {
        Fixed64 most = attributes.HP.Max;
        ArmorImage.FillAmount = Share(attributes.HP.Value, most);
        bool shielded = attributes.BuffedShieldValue > Fixed64.Zero;
        ShieldBar.SetActive(shielded);
        if (shielded)
            ShieldImage.FillAmount = Share(attributes.BuffedShieldValue, most);
    }

    private static float Share(Fixed64 value, Fixed64 most) => most <= Fixed64.Zero ? 0 : Math.Clamp((float)(value / most), 0, 1);
}
