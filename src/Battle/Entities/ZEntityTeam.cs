using Zentor.Core;

namespace Zentor.Battle;

/// <summary>The player's aircraft. One is flown, the others wait off the screen.</summary>
public sealed class ZEntityTeam : SharedObject<ZEntityTeam>, IDisposable
{
    /// <summary>The member of <see cref="Wingmans"/> that the player flies.</summary>
    public int ActiveIndex;

    public ZEntity Leader = null!;

    /// <summary>The leader first.</summary>
    public List<ZEntity> Wingmans = PoolFactory.RentList<ZEntity>();

    public List<SupportPair> Supports = PoolFactory.RentList<SupportPair>();

    public void Dispose()
    {
        PoolFactory.Return(Wingmans);
        PoolFactory.Return(Supports);
        Wingmans = null!;
        Supports = null!;
    }
}
