/*
 * Turns a summon row into placements, each converted by ZTransformData.FromDesign, and the rule
 * for picking among them; a row of another case than GS throws instead of yielding an empty list.
 */
namespace Zentor.Battle;

/// <summary>Where summoned units appear.</summary>
public struct ZSummonPosition
{
    public ZTransformData[] TData;

    /// <summary>The places in turn, or at random.</summary>
    public Design.GenerateType GT;

    public static ZSummonPosition FromDesign(Design.SummonPosition position) =>
        position.CatCase == Design.SummonPosition.CatOneofCase.GS
            ? new ZSummonPosition { TData = [.. position.GS.TData.Select(ZTransformData.FromDesign)], GT = position.GS.GT }
            : throw new NotImplementedException($"SummonPosition.Cat '{position.CatCase}' is not implemented");
}
