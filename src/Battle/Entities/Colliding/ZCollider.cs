using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Where an entity can be hit, and what it attacks.</summary>
public sealed class ZCollider : SharedObject<ZCollider>, IDisposable
{
    /// <summary>Bits of <see cref="ZLayers"/>.</summary>
    public int Layer;

    public int AtkLayer;

    /// <summary>In the entity's own frame.</summary>
    public List<FCollider>? Colliders = PoolFactory.RentList<FCollider>();

    /// <summary>Around all shapes; a radius of 0 means there is none.</summary>
    public FCircle2 Bounds;

    /// <summary>The cache version for which <see cref="CachedWorldColliders"/> was reckoned.</summary>
    public int CachedWorldCollidersVersion;

    public List<NativeCollider>? CachedWorldColliders;

    private static readonly ObjectPool<ZCollider> Pool = new(static () => new ZCollider(), static collider => collider.Renew());

    /// <summary>A new one, or one that an entity gave back.</summary>
    public static ZCollider Rent() => Pool.Rent();

    /// <summary>Nobody may hold it any more.</summary>
    public void GiveBack() => Pool.Return(this);

    /// <summary>As a new one, for the next entity.</summary>
    private void Renew()
    {
        _Identifier = default;
        Dispose();
        Colliders = PoolFactory.RentList<FCollider>();
        Layer = AtkLayer = CachedWorldCollidersVersion = 0;
        Bounds = default;
    }

    public void Dispose()
    {
        ZUtil.ReturnAndSetDefault(ref Colliders);
        ZUtil.ReturnAndSetDefault(ref CachedWorldColliders);
    }
}
