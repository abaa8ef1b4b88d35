namespace Zentor.Battle;

/// <summary>
/// A battle makes thousands of entities, and garbage of none. It uses no entity twice, so that whoever remembers one never
/// meets another in its place; when it is over, the next battle takes them all.
/// </summary>
public sealed partial class ZEntity
{
    /// <summary>Stays with it for good: what was attached to an entity keeps its place when that is gone.</summary>
    private readonly ZTransform _transform = new();

    private ZEntity? _leftBefore;

    /// <summary>The entity has left the battle. Those that have are kept as a chain, which needs no room of its own.</summary>
    /// <param name="last">Who left before.</param>
    internal void Leave(ref ZEntity? last)
    {
        (_leftBefore, last) = (last, this);
        // Nobody looks at the numbers of shots and weapon mounts that are gone, as may happen with aircraft. There are so many
        // of them that the next ones take their parts over at once.
        if (Tags.Any(ZTags.PROJ_ALL | ZTags.EQUIP_ALL))
            ReturnParts();
    }

    /// <summary>The battle is over: nobody asks any more for those who left it.</summary>
    internal static void ReturnAll(ZEntity? last)
    {
        while (last is { } entity)
        {
            last = entity._leftBefore;
            Reused<ZEntity>.Return(entity);
        }
    }

    private static ZEntity Rent()
    {
        ZEntity e = Reused<ZEntity>.Rent();
        e.Transform = e._transform;
        return e;
    }

    private void ReturnParts()
    {
        Reused<ZEntityAttr>.Return(Attributes);
        Reused<ZMove>.Return(Move);
        Reused<ZMoveModifier>.Return(MoveModifier);
        (Attributes, Move, MoveModifier) = (null, null, null);
    }

    void IReusable.Renew()
    {
        foreach (ZSkill skill in Skills ?? [])
            Reused<ZSkill>.Return(skill);
        Dispose();
        ReturnParts();
        if (Group?.Aircraft == this)
            Reused<ZEntityGroup>.Return(Group);
        _transform.Renew();
        (_Identifier, Identifier, Asset, Extensions, Info) = (default, default, "", null, default);
        (Force, AI, Group, _leftBefore) = (null, null, null, null);
        (Phases, Tags) = (0, 0);
    }
}
