/*
 * Draws the selected pilot's stars and bond points, and animates a gain. ShowBond writes the main
 * bar and its copy beside the presents, and ends a running animation. BondExpBarRolling counts one
 * number, whose whole part is the star and whose fraction is the filled share, and draws each step
 * through ShowBond. Both share _rolling, so a ShowBond call from elsewhere stops the roll, while
 * the roll's own steps hide the tween from it.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Shows the bond between player and pilot.
public sealed partial class UIBarRoomPage
{
    private const long OneJoins = 810070078, Later = 810070089;
    private const float RollSeconds = 0.5f;

    [FromTemplate] private readonly UIText _textPilotBondLevel = null!;
    [FromTemplate] private readonly UIText _textPilotBondExp = null!;
    [FromTemplate] private readonly UIImage _imageBondExpBar = null!;
    [FromTemplate] private readonly UIEffectPlayer _UIEffectPlayer = null!;

    /// <summary>Runs along the bar while it fills.</summary>
    [FromTemplate] private readonly SceneObject _goLevelBarEffect = null!;

    /// <summary>The same bond again, beside the presents.</summary>
    [FromTemplate] private readonly UIText _textGiftBondExp = null!;
    [FromTemplate] private readonly UIImage _imageGiftBondBar = null!;

    private Tween? _rolling;

    /// <summary>
    /// Rounds up: at 10 points a drink, 21 points take (21 + 9) / 10 = 3 drinks. Zero or less gives
    /// 0.
    /// </summary>
    private static long DrinksFor(long bond) => Math.Max(bond + Config.WineTacit - 1, 0) / Config.WineTacit;

    private void ShowBond(int star, long exp)
    {
        _rolling?.Kill();
        _goLevelBarEffect.SetActive(false);
        long need = _selectedPilot!.GetNextStarNeeds(star);
        _textPilotBondLevel.Text = $"{star}";
        _textPilotBondExp.Text = need > 0
            ? $"{NumberTexts.Grouped[exp]} / {NumberTexts.Grouped[need]}"
            : LocalizationManager.Get(ZDefine.LOCALIZATION_MAX_RANK);
        _imageBondExpBar.FillAmount = need > 0 ? (float)exp / need : 1;
        _textGiftBondExp.Text = _textPilotBondExp.Text;
        _imageGiftBondBar.FillAmount = _imageBondExpBar.FillAmount;
        _uiRarityPilot.Object.SetActive(star > 0);
        _uiRarityPilot.Rarity = star;
        _goPilotBondLevelNotJoinedLower.SetActive(star < 1);
        // At the top star nothing is needed, so this gives 0 and the text stays empty.
        long drinks = DrinksFor(need - exp);
        _textDrinksToJoin.Text = drinks > 0 ? Say(ZDefine.LOCALIZATION_BAR_DRINKS_TO_JOIN) : "";
        if (!_uiBarWindow.IsBarTutorialFinished && star < 1) // the first pilot joins for a single drink, and the normal price isn't shown
            (_textDrinksToJoin.Text, _textPilotBondExp.Text) = _isRecruited ? ("", "") : (LocalizationManager.Get(OneJoins), Say(Later));

        string Say(long text) => LocalizationManager.Format(text, drinks);
    }

    /// <summary>Animates the bond through all stars in between.</summary>
    private void BondExpBarRolling(ZPilotData pilot, int oldStar, int oldExp, int newStar, int newExp)
    {
        // Star 2 with 30 of 40 points becomes 2.75, and star 3 with 10 of 50 becomes 3.2.
        float start = oldStar + ShareOf(oldStar, oldExp), end = newStar + ShareOf(newStar, newExp);
        int shown = oldStar;
        AudioManager.PlaySound("heart"); // the sound is as long as the animation
        _UIEffectPlayer.Rect.Punch(new System.Numerics.Vector3(0.18f), 0.4f);
        ShowBond(oldStar, oldExp);
        _rolling = Tween.Count((double)start, end, RollSeconds, value =>
        {
            int star = Math.Min((int)value, newStar);
            // Turns the fraction back into points: 2.75 with a need of 40 shows star 2 and 30
            // points.
            ShowStep(star, (long)((value - star) * pilot.GetNextStarNeeds(star)));
            // Must follow ShowStep, because ShowBond hides the glow.
            _imageBondExpBar.ShowTip(_goLevelBarEffect);
        }, this).Unscaled().OnComplete(() => ShowStep(newStar, newExp));

        // Stays below 1, because a full bar would count as the next star: star 2 with 40 of 40
        // gives 2.999, not 3.
        float ShareOf(int star, int exp) => pilot.GetNextStarNeeds(star) is > 0 and var need ? Math.Min((float)exp / need, 0.999f) : 0;

        void ShowStep(int star, long exp)
        {
            Tween? rolling = _rolling;
            _rolling = null; // set to null first, because showing a value ends a running animation
            ShowBond(star, exp);
            _rolling = rolling;
            // Plays the effect only when the star rises above the highest one shown so far.
            if (star <= shown)
                return;
            shown = star;
            _UIEffectPlayer.Play();
            AudioManager.PlaySound("levelup");
        }
    }
}
