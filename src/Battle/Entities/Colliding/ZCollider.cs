using Zentor.Core;

namespace Zentor.Battle;

/// <summary>The shapes in which an entity can be hit, and the layers that it attacks.</summary>
public sealed class ZCollider : SharedObject<ZCollider>, IDisposable, IReusable
{
    /// <summary>Bits of <see cref="ZLayers"/>.</summary>
    public int Layer;

    public int AtkLayer;

    /// <summary>In the entity's own frame.</summary>
    public List<FCollider>? Colliders = PoolFactory.RentList<FCollider>();

    /// <summary>A circle around all shapes; a radius of 0 means that there are none.</summary>
    public FCircle2 Bounds;

    /// <summary>The cache version for which <see cref="CachedWorldColliders"/> was reckoned.</summary>
    public int CachedWorldCollidersVersion;

    public List<NativeCollider>? CachedWorldColliders;

    void IReusable.Renew()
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
