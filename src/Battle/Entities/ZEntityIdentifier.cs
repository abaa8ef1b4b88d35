namespace Zentor.Battle;

/// <summary>The design row that an entity was made from, as select conditions compare it.</summary>
public readonly record struct ZEntityIdentifier(ZEntityKind Kind, int ID)
{
    public static readonly ZEntityIdentifier None = default;

    /// <summary>Only units keep their kind; aircraft and projectiles are told apart by id alone.</summary>
    public static ZEntityIdentifier FromDesign(Design.EntityIdentifier? identifier) => identifier?.KindCase switch
    {
        Design.EntityIdentifier.KindOneofCase.Unit => new(ZEntityKind.Unit, (int)identifier.Unit),
        Design.EntityIdentifier.KindOneofCase.Aircraft => new(ZEntityKind.None, (int)identifier.Aircraft),
        Design.EntityIdentifier.KindOneofCase.Projectile => new(ZEntityKind.None, (int)identifier.Projectile),
        _ => None,
    };
}
