namespace Zentor.Battle;

/// <summary>Steers in the player's place.</summary>
public interface IBattlePilot
{
    /// <summary>Where the aircraft should go; asked in every frame.</summary>
    FVector2 Steer(ZWorld world, ZEntity aircraft);

    /// <summary>The skills and supports that the pilot calls in this frame. Asked after <see cref="Steer"/>.</summary>
    ZCalls Press(ZWorld world) => ZCalls.None;
}
