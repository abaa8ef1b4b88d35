/*
 * Puts the selected medal's texts, progress and bar into the detail panel. Assign leaves the
 * picture to the static ShowMedal, which the cells of the medal grid call too, so a change there
 * alters both the panel and the grid.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Details of the selected medal, with the condition for its next grade.</summary>
public sealed class UIMedalInfo : Component
{
    /// <summary>Alpha of the dashes that are shown when no number is left.</summary>
    private const float NothingLeft = 0.25f;

    [FromTemplate] private readonly UIImage _icon = null!;
    [FromTemplate] private readonly UIImage _sign = null!;
    [FromTemplate] private readonly SceneObject _noMedal = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _desc = null!;
    [FromTemplate] private readonly UIText _progress = null!;
    [FromTemplate] private readonly SceneObject _done = null!;
    [FromTemplate] private readonly UIImage _bar = null!;

    public void Assign(ZMedalGridItemData medal)
    {
        ShowMedal(_icon, _sign, medal);
        _noMedal.SetActive(medal.Grade < 0);
        _name.Text = medal.Name;
        _desc.Text = medal.Desc;
        _progress.Text = medal.Done ? "- / -" : $"{NumberTexts.Grouped[medal.Step]} / {NumberTexts.Grouped[medal.TotalStep]}";
        // Set in both cases because the same text serves one medal after another; without the 1,
        // an unfinished medal shown after a finished one would stay faint.
        _progress.Alpha = medal.Done ? NothingLeft : 1;
        _done.SetActive(medal.Done);
        _bar.FillAmount = medal.Progress;
    }

    /// <param name="sign">Symbol in the middle of the medal.</param>
    internal static void ShowMedal(UIImage image, UIImage sign, ZMedalGridItemData medal)
    {
        image.Object.SetActive(medal.Grade >= 0);
        // A negative grade means no medal and can't be an index, so this returns before the
        // sprites are looked up. Grades count from 0: grade 2 takes the third sprite.
        if (medal.Grade < 0)
            return;
        ZAchievementContent content = ZContentManager.Assets.GetAchievement(medal.TemplateID);
        ZUtility.SetCachedSprite(image, content.LevelSpriteAddrs[medal.Grade], false).Forget();
        ZUtility.SetCachedSprite(sign, content.SignAddr, false).Forget();
    }
}
