/*
 * Calls AddGold once per firing, whatever the targets; Create leaves Kind at Unknown for a
 * resource that isn't a coin, and Assign then does nothing.
 */
namespace Zentor.Battle;

/// <summary>Counts coins that the player picked up, each as one, whatever its value.</summary>
public sealed class ZEffectGetResource : ZEffect
{
    public Fixed Value;
    public ResourceKind Kind;

    public enum ResourceKind
    {
        Unknown = 0,
        Coin = 1,
    }

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        // Without a CalcuateScore object the coin goes uncounted.
        if (Kind == ResourceKind.Coin)
            skill.World.CalcuateScore?.AddGold();
    }

    public static ZEffectGetResource Create(Design.EffectGetResource resource) =>
        resource.CatCase == Design.EffectGetResource.CatOneofCase.Coin
            ? new ZEffectGetResource { Kind = ResourceKind.Coin, Value = resource.Coin }
            : new ZEffectGetResource();
}
