namespace Zentor.Battle;

/// <summary>
/// Reuses entities, since a battle makes thousands. An entity that has left isn't reused before the battle is over, in a viewer
/// not for a minute: code that still refers to it would otherwise meet another entity in its place.
/// </summary>
public sealed partial class ZEntity
{
    /// <summary>Never given to another entity: things that were attached to this one keep their place after it has left.</summary>
    private readonly ZTransform _transform = new();

    private ZEntity? _leftBefore;

    /// <summary>Called when the entity has left the battle. Such entities are linked, so that they need no list.</summary>
    /// <param name="last">The entity that left before this one.</param>
    internal void Leave(ref ZEntity? last)
    {
        _leftBefore = last;
        last = this;
        // Return the parts of shots and weapon mounts at once: there are many of them, and their values aren't read after they
        // have left. Those of aircraft may be.
        if (Tags.Any(ZTags.PROJ_ALL | ZTags.EQUIP_ALL))
            ReturnParts();
    }

    /// <summary>Makes entities that have left available again.</summary>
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
        Attributes = null;
        Move = null;
        MoveModifier = null;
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
        _Identifier = default;
        Identifier = default;
        Asset = "";
        Extensions = null;
        Info = default;
        Force = null;
        AI = null;
        Group = null;
        _leftBefore = null;
        Phases = 0;
        Tags = 0;
    }
}
