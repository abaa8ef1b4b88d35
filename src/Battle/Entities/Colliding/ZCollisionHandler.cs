using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// Finds entities by layer and tests whether two touch. Skills ask for the tests that they need; none are made in advance.
/// </summary>
/// <param name="plane">The area in which the battle takes place.</param>
public sealed class ZCollisionHandler(MinMax<FVector2> plane) : IDisposable
{
    // One count for all worlds, so that no version ever comes twice.
    private static int version = 1;

    public readonly ZLayeredEntityList EntityList = new();
    private readonly ZContactTable?[] _tables = new ZContactTable?[ZLayeredEntityList.MAX_LAYERS];

    /// <summary>An entity on no layer can't be found.</summary>
    public void Add(ZEntity entity) => EntityList.Add(entity, entity.Collider!.Layer);

    public void MarkDisposed(ZCollider collider) => EntityList.MarkDisposed(collider.Layer);

    public void CleanupDisposed()
    {
        foreach (int layer in new ZLayeredBits(EntityList.DisposedLayers))
            _tables[layer]?.Forget();
        EntityList.CleanupDisposed();
    }

    public void Dispose()
    {
        foreach (ZContactTable? table in _tables)
            Reused<ZContactTable>.Return(table);
        Array.Clear(_tables);
        EntityList.Dispose();
    }

    /// <summary>From here on shapes are reckoned anew, from where the entities are now.</summary>
    public static void NewCacheVersion()
    {
        if (++version == 0)
            version = 1; // 0 means never reckoned
    }

    /// <summary>
    /// The shapes on the plane, as they were when first asked for in this frame: an entity that an effect moves keeps
    /// them until the next frame.
    /// </summary>
    public static List<NativeCollider> GetWorldColliders(ZEntity e)
    {
        ZCollider collider = e.Collider!;
        List<FCollider> shapes = collider.Colliders!;
        List<NativeCollider>? cache = collider.CachedWorldColliders;
        if (cache != null && collider.CachedWorldCollidersVersion == version)
            return cache;

        collider.CachedWorldColliders = cache ??= PoolFactory.RentList<NativeCollider>(shapes.Count);
        cache.Clear();
        for (int i = 0; i < shapes.Count; i++)
            cache.Add(e.Transform!.LocalToWorld(shapes[i]));
        collider.CachedWorldCollidersVersion = version;
        return cache;
    }

    /// <summary>
    /// Adds the layer's entities that may touch this one, in their order.
    /// Whether they do is for <see cref="Collide(ZEntity, ZEntity)"/> to say.
    /// </summary>
    public void AddNear(ZEntity e, int layer, List<ZEntity> result)
    {
        if (EntityList.Layers[layer] is { Count: > 0 } entities)
            (_tables[layer] ??= ZContactTable.Rent(plane)).AddNear(GetWorldColliders(e), entities, version, result);
    }

    public static Circle2 GetWorldBounds(ZEntity e) =>
        new(e.Transform!.LocalToWorld(e.Collider!.Bounds.Origin), e.Collider.Bounds.Radius);

    public static bool Collide(ZEntity e1, ZEntity e2) =>
        (e1.Collider!.Bounds.Radius <= Fixed.Zero
            || e2.Collider!.Bounds.Radius <= Fixed.Zero
            || ZMath.IsIntersect(GetWorldBounds(e1), GetWorldBounds(e2)))
        && Collide(GetWorldColliders(e1), GetWorldColliders(e2));

    public static bool Collide(Circle2 circle, ZEntity e2) =>
        (e2.Collider!.Bounds.Radius <= Fixed.Zero || ZMath.IsIntersect(circle, GetWorldBounds(e2)))
        && Collide(circle, GetWorldColliders(e2));

    public static bool Collide(Circle2 circle, List<NativeCollider> shapes)
    {
        NativeCollider probe = circle;
        foreach (NativeCollider shape in shapes)
        {
            if (NativeCollider.Test(probe, shape))
                return true;
        }

        return false;
    }

    public static bool Collide(List<NativeCollider> list1, List<NativeCollider> list2)
    {
        foreach (NativeCollider s1 in list1)
        {
            foreach (NativeCollider s2 in list2)
            {
                if (NativeCollider.Test(s1, s2))
                    return true;
            }
        }

        return false;
    }
}
