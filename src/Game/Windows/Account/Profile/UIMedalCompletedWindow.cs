/*
 * Fills the window with a medal's old and new picture, its name, deed and rewards, then calls
 * Prepare. The previous grade comes as a separate argument because the medal already holds the new
 * one when the page of medals opens this window.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows a medal that was won or has reached a higher grade.</summary>
public sealed class UIMedalCompletedWindow : UIShowWindow
{
    [FromTemplate] private readonly UIImage _imageCurrentMedal = null!;
    [FromTemplate] private readonly UIImage _imageNextMedal = null!;
    [FromTemplate] private readonly UIImage _sign = null!;
    [FromTemplate] private readonly UIText _textMedalTitle = null!;
    [FromTemplate] private readonly UIText _deed = null!;

    /// <summary>Icons of its rewards. Those that aren't needed are hidden.</summary>
    [FromTemplate] private readonly UIRewardItem[] _rewards = null!;

    /// <param name="before">The medal's previous grade; below 0 for none.</param>
    public void Assign(ZMedalGridItemData medal, int before, RewardItem[] rewards)
    {
        ZAchievementContent content = ZContentManager.Assets.GetAchievement(medal.TemplateID);
        AssetReferenceSprite[] grades = content.LevelSpriteAddrs;
        _textMedalTitle.Text = medal.Name;
        _deed.Text = medal.Deed;
        // Going from 0 to 1 shows both pictures; going from -1 to 0 shows just the new one, as
        // there was no medal before.
        _imageCurrentMedal.Object.SetActive(before >= 0 && before != medal.Grade);
        // The floor of 0 keeps the index valid when there was no grade; the picture is hidden
        // then.
        ZUtility.SetCachedSprite(_imageCurrentMedal, grades[Math.Max(before, 0)], false).Forget();
        ZUtility.SetCachedSprite(_imageNextMedal, grades[Math.Max(medal.Grade, 0)], false).Forget();
        ZUtility.SetCachedSprite(_sign, content.SignAddr, false).Forget();
        // Runs over the slots, not the rewards: with three slots and two rewards, the third gets
        // ID 0 and an empty text. Rewards beyond the last slot aren't shown.
        for (int i = 0; i < _rewards.Length; i++)
            _rewards[i].Assign(i < rewards.Length ? rewards[i].cid.ID : 0,
                i < rewards.Length ? "+" + NumberTexts.Grouped[rewards[i].num] : "");
        Prepare();
    }
}
