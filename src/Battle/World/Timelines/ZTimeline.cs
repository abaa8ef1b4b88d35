/*
 * Places an entity on its path once a frame: the recorded start plus the current step, blended
 * with the next step when Index has a fraction. ZTimelineDirector fills the fields, calls
 * NextFrame and, at its next step after Expired is set, ends the path. The objects are reused
 * between battles, so a new field must also be cleared in Renew.
 */
namespace Zentor.Battle;

/// <summary>A path that an entity is following.</summary>
public sealed class ZTimeline : SharedObject<ZTimeline>, IReusable
{
    public ZTimelineAsset timelineAsset = null!;

    /// <summary>The entity that follows the path.</summary>
    public ZEntity Bindings = null!;

    /// <summary>How many steps it has come; a fraction lies between two steps.</summary>
    public Fixed Index;

    public Offset RecordedOffsets;

    /// <summary>Bits of <see cref="Attribute"/>.</summary>
    public Int32Flags Attributes;

    public bool Expired => Attributes.Any(Attribute.Expired);

    public void NextFrame(ZWorld world)
    {
        if (Expired)
            return;

        ZTimelineFrameData[] frames = timelineAsset.Frames;
        Fixed at = Index;
        // The move rate can only speed a path up: below 1 it counts as 1.
        Index = at + (Attributes.Any(Attribute.AffectsByMoveRate) ? Fixed.Max(Fixed.One, world.Mileage.BuffedMoveRate) : Fixed.One);
        // Index is already that of the next frame. With 3 steps at rate 1, the frame that plays
        // step 2 sets it to 3 and expires the path, yet still moves the entity. A path without
        // steps expires at once and moves nothing.
        if (Index >= (Fixed)frames.Length)
            Attributes = Attributes.Set(Attribute.Expired);
        if (at >= (Fixed)frames.Length || Bindings.WillDispose)
            return;

        // Fixed has 16 fraction bits: a raw 0x18000, which is 1.5, gives step 1 and part 0.5.
        int step = at.RawValue >> 16;
        Fixed part = Fixed.FromRaw(at.RawValue & 0xFFFF);
        // A copy of the struct, so blending leaves the shared asset as it is.
        ZTimelineFrameData frame = frames[step];
        if (part > Fixed.Zero && step + 1 < frames.Length)
        {
            frame.Position = FVector2.Lerp(frame.Position, frames[step + 1].Position, part);
            frame.Rotation = Fixed.Lerp(frame.Rotation, frames[step + 1].Rotation, part);
        }

        RecordedOffsets.SetFrameTransform(Bindings.Transform!, frame);
        // Runs after the move, so the skill starts from the new place. Index grows by at least 1,
        // so no step triggers twice.
        frame.Trigger?.OnTrigger(this);
    }

    void IReusable.Renew()
    {
        _Identifier = default;
        timelineAsset = null!;
        Bindings = null!;
        Index = Fixed.Zero;
        RecordedOffsets = default;
        Attributes = 0;
    }

    public static class Attribute
    {
        public const int Expired = 1;
        public const int DisposeOnFinished = 2;

        /// <summary>Replaced by another path: ends without an event.</summary>
        public const int Discard = 4;

        public const int AffectsByMoveRate = 8;
    }

    /// <summary>Where and how the entity stood at the start.</summary>
    public struct Offset
    {
        public FVector2 Position;
        public Fixed Rotation;
        public ZDirection Direction;

        public readonly void GetFrameTransform(in ZTimelineFrameData frame, out FVector2 position, out Fixed rotation)
        {
            // Direction applies before Rotation, and both only to the way, not to the starting
            // position.
            FVector2 way = ZUtil.Transform(frame.Position, Direction);
            if (Rotation != Fixed.Zero)
                way = ZTransform.Rotate(way, Rotation);
            position = Position + way;
            rotation = Rotation + frame.Rotation;
        }

        /// <summary>
        /// Writes the same local fields that RecordOffsets reads, so the path stays relative to the
        /// entity's parent.
        /// </summary>
        public readonly void SetFrameTransform(ZTransform transform, in ZTimelineFrameData frame) =>
            GetFrameTransform(frame, out transform._localPosition, out transform._localRotation);
    }
}
