/*
 * Assign stores the two totals and prepares the texts; Animate counts with the stored totals, so
 * it must come after Assign. The score first runs from the battle's own total to Prestige, and a
 * surplus of TotalPrestige over Prestige follows as the extra value. Tweens run unscaled and the
 * waits use real seconds, so both keep the same pace whatever the game's time scale.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The score counts up to the server's value, and then adds the bonus of the leader's skin.</summary>
public sealed class UIBattleResult_Reputation : UIBattleResult_AnimatedPart
{
    private const float StepSeconds = 0.3f, RestSeconds = 1.5f;
    private const long TimeText = 810005230;
    private const string CountSound = "BattleUI_calculating";

    [FromTemplate] private readonly UIText _reputationText = null!;
    [FromTemplate] private readonly UIText _reputationExtraText = null!;
    [FromTemplate] private readonly UIText _reputationBonusText = null!;

    /// <summary>Bonus for time, which the counter in the battle doesn't contain.</summary>
    [FromTemplate] private readonly UIText _timeBonusText = null!;

    private int result_TotalPrestige;
    private int result_Prestige;

    public void Assign(UIBattleResult_Context context)
    {
        UIBattleResult_Context.Gain gained = context.Gained ?? default;
        result_TotalPrestige = gained.TotalPrestige;
        result_Prestige = gained.Prestige;
        _reputationText.Text = NumberTexts.Grouped[context.Score.StageTotalReputation];
        _timeBonusText.Text = context.Score.TimeBonusReputation > 0
            ? string.Format(CultureInfo.CurrentCulture, Texts.Get(TimeText), context.Score.TimeBonusReputation) : "";
        _reputationExtraText.Text = "+" + NumberTexts.Grouped[result_TotalPrestige - result_Prestige];
        long reason = GameTools.GetConfiguration<GameConfiguration>()?.battleResultExtraReputationStringKey ?? 0;
        // The bonus is a fraction: 0.125 reads 12.5%.
        _reputationBonusText.Text = $"{Texts.Get(reason)}: {Math.Round(gained.PrestigeBonus * 100, 2)}%";
    }

    public override async Task Animate(UIBattleResult_Context context)
    {
        await base.Animate(context);
        // Recorded when the score is shown, not in Assign, so filling the page alone stores
        // nothing.
        ZUtility.SetTodayBestRecord(context.MissionID, result_TotalPrestige);
        AudioManager.PlaySound(CountSound);
        _reputationText.Rect.ScaleTo(1.2f, StepSeconds).Unscaled();
        Tween.Count((long)context.Score.StageTotalReputation, result_Prestige, StepSeconds,
            value => _reputationText.Text = NumberTexts.Grouped[value], this).Unscaled();
        await Wait.RealSeconds(StepSeconds, Disabled);

        int extra = result_TotalPrestige - result_Prestige;
        _reputationText.Rect.ScaleTo(1, StepSeconds).Unscaled();
        if (extra > 0)
            _reputationBonusText.FadeTo(1, StepSeconds).Unscaled();
        await Wait.RealSeconds(StepSeconds, Disabled);
        // Without a surplus the part ends here, after two steps or 0.6 seconds.
        if (extra < 1)
            return;

        _reputationExtraText.FadeTo(1, StepSeconds).Unscaled();
        await Wait.RealSeconds(StepSeconds, Disabled);
        AudioManager.PlaySound(CountSound);
        // Assign has already set the full value, which fades in; the count then starts again at 0.
        // Prestige 1000 and TotalPrestige 1150 count from +0 to +150.
        Tween.Count(0L, extra, StepSeconds, value => _reputationExtraText.Text = "+" + NumberTexts.Grouped[value], this).Unscaled();
        // Leaves 1.2 seconds to read the result after the count's 0.3.
        await Wait.RealSeconds(RestSeconds, Disabled);
    }
}
