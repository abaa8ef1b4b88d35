namespace Zentor.Battle;

/// <summary>Which items fall in this battle, and at which levels.</summary>
public struct ZBattleItemConfig
{
    /// <summary>Item id to level; an item that isn't listed has level 1.</summary>
    public IDictionary<long, long>? Levels;

    /// <summary>What the stage drops in place of other things.</summary>
    public Dictionary<long, long>? IDReplaces;

    /// <summary>What each kind of unit drops, read when the first one comes. Units have copies.</summary>
    internal Dictionary<Design.Unit, ZSkill>? DropSkills;

    public readonly long ResolveIdentifier(long fromId) =>
        IDReplaces != null && IDReplaces.TryGetValue(fromId, out long id) ? id : fromId;

    public readonly ZLevel ResolveLevel(long id) =>
        Levels != null && Levels.TryGetValue(id, out long level) ? new ZLevel((int)level) : ZLevel.One;
}
