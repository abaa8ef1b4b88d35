namespace Zentor.Battle;

/// <summary>Which items fall in this battle, and at which levels.</summary>
public struct ZBattleItemConfig
{
    /// <summary>Item id to level; an item that isn't listed has level 1.</summary>
    public IDictionary<long, long>? Levels;

    /// <summary>Items that the stage drops instead of others: the usual id to the stage's.</summary>
    public Dictionary<long, long>? IDReplaces;

    /// <summary>The drop skill of each kind of unit, read when its first unit appears. Each unit gets a copy.</summary>
    internal Dictionary<Design.Unit, ZSkill>? DropSkills;

    public readonly long ResolveIdentifier(long fromId) =>
        IDReplaces != null && IDReplaces.TryGetValue(fromId, out long id) ? id : fromId;

    public readonly ZLevel ResolveLevel(long id) =>
        Levels != null && Levels.TryGetValue(id, out long level) ? new ZLevel((int)level) : ZLevel.One;
}
