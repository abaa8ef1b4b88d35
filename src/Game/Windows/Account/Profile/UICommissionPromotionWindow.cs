/*
 * Fills the promotion window from the account it is given. Assign reads the rank from that
 * account, so its Commission must already be the new one when the call is made.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows the player's new rank.</summary>
public sealed class UICommissionPromotionWindow : UIShowWindow
{
    private const long Salute = 810710013, NewSkill = 810710045;

    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate] private readonly UIText _textPositionName = null!;
    [FromTemplate] private readonly UIText _textDescription = null!;
    [FromTemplate] private readonly UIImage _imageRank = null!;

    public void Assign(Account promoted)
    {
        _textPlayerName.Text = promoted.PlayerName;
        _textPositionName.Text = ZUtility.GetCurrentRankName(promoted.Commission);
        // Takes the first skill that unlocks at exactly this rank. With a skill for rank 5, a
        // promotion to 5 names it, while a rank without one gets the Salute text.
        _textDescription.Text = ZUtility.GetAllSkillData().Find(skill => skill.UnlockCommissionLevel == promoted.Commission) is { } taught
            ? LocalizationManager.Format(NewSkill, taught.GetName(1)) : LocalizationManager.Get(Salute);
        ZUtility.SetCachedSprite(_imageRank, ZContentManager.Assets.GetCommission(promoted.Commission).ImageAddr, false).Forget();
        Prepare();
    }
}
