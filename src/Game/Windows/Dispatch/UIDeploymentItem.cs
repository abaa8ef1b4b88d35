/*
 * Compares a wanted value with the aircraft's value and shows the result as one of three markers.
 * The first Assign turns the values into a RecommendResult, and the second one draws it. With 3
 * wanted, 3 gives MATCH, 2 gives MISMATCH and null gives NOT_MATCH; needed = false gives DISABLE
 * before the values are even compared.
 */
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A type or tier that a dispatch mission prefers, and whether the team's aircraft has it.</summary>
public sealed class UIDeploymentItem : Component
{
    /// <summary>
    /// Decides how the wanted number is drawn, as a tier or as a type. The comparison works on
    /// plain numbers, so the caller must pass both values of the same kind.
    /// </summary>
    public enum FighterIconSource
    {
        FIGHTER_TIER = 0,
        FIGHTER_TYPE = 1,
    }

    public enum RecommendResult
    {
        MATCH = 0,
        MISMATCH = 1,

        /// <summary>No aircraft was chosen yet.</summary>
        NOT_MATCH = 2,

        /// <summary>The mission doesn't need this team.</summary>
        DISABLE = 3,
    }

    [FromTemplate] private readonly FighterIconSource _IconSource = FighterIconSource.FIGHTER_TYPE;
    [FromTemplate] private readonly SceneObject _GameObjectRecommendMatch = null!;
    [FromTemplate] private readonly SceneObject _GameObjectRecommendMismatch = null!;
    [FromTemplate] private readonly SceneObject _GameObjectRecommendNotmatch = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _TierName = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _ImageTier = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _ImageType = null;

    /// <param name="has">The aircraft's value; null for none.</param>
    /// <param name="needed">False when the mission needs fewer teams.</param>
    public void Assign(int wanted, int? has, bool needed = true) =>
        Assign(wanted, !needed ? RecommendResult.DISABLE
            : has == null ? RecommendResult.NOT_MATCH
            : has == wanted ? RecommendResult.MATCH
            : RecommendResult.MISMATCH);

    public void Assign(int wanted, RecommendResult result)
    {
        Object.SetActive(result != RecommendResult.DISABLE);
        // At most one marker is on, and with DISABLE none is. All three are set on each call, so
        // nothing remains from an earlier result.
        _GameObjectRecommendMatch.SetActive(result == RecommendResult.MATCH);
        _GameObjectRecommendMismatch.SetActive(result == RecommendResult.MISMATCH);
        _GameObjectRecommendNotmatch.SetActive(result == RecommendResult.NOT_MATCH);
        if (_IconSource == FighterIconSource.FIGHTER_TYPE && _ImageType != null)
            ZUtility.SetUnitTypeSprite(_ImageType, wanted);
        // Name and picture of a tier are handled separately, since a template may have either,
        // both or neither.
        if (_IconSource == FighterIconSource.FIGHTER_TIER && _TierName != null)
            _TierName.Text = ZUtility.GetTierShortName((Design.Tier)wanted);
        if (_IconSource == FighterIconSource.FIGHTER_TIER && _ImageTier != null)
            ZUtility.SetUnitTierSprite(_ImageTier, wanted);
    }
}
