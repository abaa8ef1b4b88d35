namespace Zentor.Battle;

/// <summary>
/// Moves the aircraft that the player steers. The target point is set by the picture in each of its frames, not by the battle.
/// </summary>
public sealed class ZPlayerMoveController : SharedObject<ZPlayerMoveController>
{
    public ZEntity? Target;

    /// <summary>Where the player wants to be.</summary>
    public FVector2 MoveTo;

    public Fixed MaxSpeed;
    public Fixed SmoothTime;

    public bool IsValid => Target is { Disposed: false };

    public void NextFrame() => ArgumentNullException.ThrowIfNull(Target);

    public Fixed SmoothDamp(Fixed current, Fixed target, ref Fixed velocity) =>
        ZFixedSmoothDamp.Smooth(FixedTime.FrameDuration, current, target, ref velocity, SmoothTime, MaxSpeed);

    /// <summary>One step towards a point. The velocity isn't handed back.</summary>
    public void SmoothMove(ZEntity e, FVector2 moveTo, FVector2 velocity)
    {
        if (e.IsDeadOrWillDispose)
            return;
        FVector2 place = e.Transform!.worldPosition;
        e.Transform.worldPosition = new(SmoothDamp(place.x, moveTo.x, ref velocity.x), SmoothDamp(place.y, moveTo.y, ref velocity.y));
    }
}
