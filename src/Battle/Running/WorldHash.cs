namespace Zentor.Battle;

/// <summary>
/// One number for the whole state of a battle. The order of the values counts, so two changes never cancel out, and the same
/// battle gives the same number on every machine.
/// </summary>
public static class WorldHash
{
    // The picture sets and clears these, and the battle doesn't look at them but to know that play has begun.
    private const int PicturePhases = ZEntityPhases.Joined | ZEntityPhases.RefreshHUD;

    // TeamActivationChanged is cleared by the picture, and DiscardFrames only ends an update: neither changes the battle.
    private const int PictureFlags = ZWorldFlags.TeamActivationChanged | ZWorldFlags.DiscardFrames;

    /// <param name="previous">The hash of the frame before, so that the last frame's hash speaks for all.</param>
    public static ulong Of(ZWorld world, ulong previous)
    {
        ulong hash = Mix(previous, world.Timer.CurLogicalFrame);
        hash = Mix(hash, world.Flags.Reset(PictureFlags));
        hash = Mix(hash, world.Mileage.CurrentMileage.RawValue);
        hash = Mix(hash, world.TileMap?.CurPos.RawValue ?? 0);
        hash = Mix(hash, world.CalcuateScore?.KillEnemy ?? 0); // the points follow the hits, which are handed over later
        hash = Mix(hash, world.ValueSelector.Fingerprint);
        hash = Mix(hash, world.Entities.Count);
        foreach (ZEntity entity in world.Entities)
            hash = Mix(hash, entity);
        return hash;
    }

    private static ulong Mix(ulong hash, ZEntity entity)
    {
        hash = Mix(hash, entity.Phases.Reset(PicturePhases));
        hash = Mix(hash, ((long)entity.Tags << 32) | (uint)entity.Identifier.ID);
        if (entity.Transform is { } transform)
        {
            FVector2 place = transform.worldPosition;
            hash = Mix(hash, ((long)place.x.RawValue << 32) | (uint)place.y.RawValue);
            hash = Mix(hash, ((long)transform._localRotation.RawValue << 2) | (long)transform._localDirection);
        }

        if (entity.Attributes is { } attributes)
        {
            hash = Mix(hash, attributes.HP.Value.RawValue);
            hash = Mix(hash, attributes.Buffs);
        }

        return Mix(hash, ((long)(entity.Skills?.Count ?? 0) << 32) | (uint)(entity.Buffs?.Count ?? 0));
    }

    private static ulong Mix(ulong hash, long value)
    {
        hash = (hash ^ (ulong)value) * 0x9E3779B97F4A7C15;
        return hash ^ (hash >> 29);
    }
}
