using Zentor.Core;

namespace Zentor.Battle;

/// <summary>The entities or places to which the effects of one group apply, in one firing.</summary>
public struct ZTargets : IDisposable
{
    public Int32Flags Kind;

    /// <summary>A placement relative to the skill's owner.</summary>
    public ZTransformData Transform;

    public List<ZTransformData>? Transforms;
    public List<ZEntity>? Entities;

    /// <summary>Returns the pooled lists. Does nothing for a set that only refers to the lists of a trigger.</summary>
    public readonly void Dispose()
    {
        if (!Kind.Any(TargetKinds.PoolReturnRequired))
            return;
        if (Kind.Any(TargetKinds.Entities))
            PoolFactory.Return(Entities);
        if (Kind.Any(TargetKinds.Transforms))
            PoolFactory.Return(Transforms);
    }
}
