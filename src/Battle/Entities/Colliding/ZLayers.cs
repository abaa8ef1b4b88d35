namespace Zentor.Battle;

/// <summary>The layers on which entities can be found and hit, as bits.</summary>
public static class ZLayers
{
    public const int NONE = 0;
    public const int AIRFORCE = 1;
    public const int ARMY = 2;
    public const int NAVY = 4;
    public const int DROP = 8;
    public const int EQUIPMENT = 16;
    public const int PROJECTILE = 32;
    public const int ALL = AIRFORCE | ARMY | NAVY | DROP | EQUIPMENT | PROJECTILE;

    /// <summary>
    /// Marks the values below, which refer to the skill's owner: itself, its layer, the layers that it attacks, its group.
    /// </summary>
    public const int VAR = 512;

    public const int VARSELF = 1024;
    public const int VARSELFLAYER = 2048;
    public const int VARSELFATKLAYER = 3072;
    public const int VARSELFGRP = 4096;

    public static int VARCase(int value) => value & ~VAR;

    public static int FromDesign(Design.Layer layer) => layer switch
    {
        Design.Layer.P => PROJECTILE,
        Design.Layer.Air => AIRFORCE,
        Design.Layer.Ground => ARMY,
        Design.Layer.Sea => NAVY,
        Design.Layer.Ag => AIRFORCE | ARMY,
        Design.Layer.As => AIRFORCE | NAVY,
        Design.Layer.Gs => ARMY | NAVY,
        Design.Layer.Ags => AIRFORCE | ARMY | NAVY,
        Design.Layer.Agsp => AIRFORCE | ARMY | NAVY | PROJECTILE,
        Design.Layer.Equipment => EQUIPMENT,
        Design.Layer.Stself => VAR | VARSELF,
        Design.Layer.SelfLayer => VAR | VARSELFLAYER,
        Design.Layer.AttackLayer => VAR | VARSELFATKLAYER,
        Design.Layer.SelfGroup => VAR | VARSELFGRP,
        _ => NONE,
    };
}
