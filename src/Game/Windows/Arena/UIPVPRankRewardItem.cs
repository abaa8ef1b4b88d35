/*
 * Shows a rank's chest in one of three states, each with its own button, name and picture at the
 * index that equals the state's number. SetData picks the state, and SetActions ties opening to
 * the receivable button and looking to the other two.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>The chest for a rank.</summary>
public sealed class UIPVPRankRewardItem : Component
{
    /// <summary>
    /// The values index the three arrays below, so a new or moved state needs the same change in
    /// the template.
    /// </summary>
    public enum UIStatus
    {
        Lock,
        Receivable,
        Received,
    }

    /// <summary>In the order of <see cref="UIStatus"/>. The same for the next two fields.</summary>
    [FromTemplate] private readonly UIButton[] _buttons = null!;
    [FromTemplate] private readonly UIText[] _textRewardNames = null!;
    [FromTemplate] private readonly UIImage[] _images = null!;

    /// <param name="look">Shows the chest's contents.</param>
    public void SetActions(Action look, Func<Task> open)
    {
        _buttons[(int)UIStatus.Lock].Click.Add(look);
        _buttons[(int)UIStatus.Received].Click.Add(look);
        _buttons[(int)UIStatus.Receivable].Click.Add(open);
    }

    public void SetData(PVPRankSetting design, UIStatus s)
    {
        ZRankingPVPContent content = ZContentManager.Assets.GetRankingPVP(design.Rank);
        for (int i = 0; i < _buttons.Length; i++)
            _buttons[i].Object.SetActive(i == (int)s);
        // Only the chosen state's text and picture are filled; those of the others keep old
        // content, but their buttons are off.
        _textRewardNames[(int)s].Text = content.Name;
        AssetReferenceSprite picture = s switch
        {
            UIStatus.Lock => content.ImageChestLockAddr,
            UIStatus.Receivable => content.ImageChestReceivableAddr,
            _ => content.ImageChestReceivedAddr,
        };
        ZUtility.Show(_images[(int)s], ZUtility.GetCachedSprite(picture)).Forget(picture.AssetGUID);
    }
}
