namespace Zentor.Battle;

/// <summary>Data that an aircraft shares with its weapon mounts and the units that it carries.</summary>
public sealed class ZEntityGroup : SharedObject<ZEntityGroup>, IDisposable, IReusable
{
    /// <summary>The side: <see cref="ZWorld.AllyGroupID"/> or <see cref="ZWorld.EnemyGroupID"/>.</summary>
    public int GroupID;

    public int WingmanID;

    public ZEntity Aircraft = null!;

    /// <summary>The entity that carries the aircraft.</summary>
    public ZEntity? Carrier;

    public ZEntityGroupAttributes? Attributes;
    public List<ZEntity>? Equipments;
    public List<ZEntity>? Carries;
    public List<ZSkillShotTiming>? ShotTimings;
    public ZEntityTeam? Team;

    public int OpponentGroupID => GroupID ^ 1;

    /// <summary>Restarts all weapons with the wait before their first burst.</summary>
    public void Reactive()
    {
        if (ShotTimings != null)
        {
            foreach (ZSkillShotTiming timing in ShotTimings)
                timing.Reactive();
        }
    }

    public void ResetBuff()
    {
        if (ShotTimings != null)
        {
            foreach (ZSkillShotTiming timing in ShotTimings)
                timing.ResetBuff();
        }

        Attributes?.ResetBuff();
    }

    public void Dispose()
    {
        ZUtil.ReturnAndSetDefault(ref Equipments);
        ZUtil.ReturnAndSetDefault(ref Carries);
        if (ShotTimings != null)
        {
            foreach (ZSkillShotTiming timing in ShotTimings)
                Reused<ZSkillShotTiming>.Return(timing);
        }

        ZUtil.ReturnAndSetDefault(ref ShotTimings);
        Attributes?.Dispose();
    }

    void IReusable.Renew()
    {
        Dispose();
        _Identifier = default;
        GroupID = WingmanID = 0;
        Aircraft = null!;
        Carrier = null;
        Attributes = null;
        Team = null;
    }
}
