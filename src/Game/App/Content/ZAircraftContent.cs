using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an aircraft is shown.</summary>
public sealed class ZAircraftContent : IZContent<ZAircraftContent>
{
    /// <summary>Picture for cards and icons.</summary>
    public AssetReferenceSprite CardImageAddr = new();

    public AssetReferenceSprite FullImageAddr = new();

    // Figures for cards. The game's own windows take them from the design data.
    public long nudge;
    public long armor;
    public float HitSpeedUp;
    public float gunDamage;
    public float rocketDamage;
    public float missileDamage;
}
