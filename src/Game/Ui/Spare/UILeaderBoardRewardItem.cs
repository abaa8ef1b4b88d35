/*
 * Shows a range as text and fills a fixed row of icons with a reward's items, in their order.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>Rewards for a range of places, as icons.</summary>
public sealed class UILeaderBoardRewardItem : Component
{
    [FromTemplate] private readonly UIText _textRange = null!;
    [FromTemplate] private readonly UIImage[] _imageRewardIcons = null!;

    public void SetRangeDesc(string range) => _textRange.Text = range;

    /// <param name="rewardID">Row of the sheet Give.</param>
    public async Task SetRewardID(long rewardID)
    {
        List<long> items = [.. ZContentManager.Assets.GetGive(rewardID).rewardItemIDs];
        for (int i = 0; i < _imageRewardIcons.Length; i++)
        {
            // Gives 0 past the end of the list, which hides the icon: 2 items leave the last 2 of
            // 4 icons hidden. Items beyond the last icon are not shown.
            long item = items.ElementAtOrDefault(i);
            _imageRewardIcons[i].Object.SetActive(item != 0);
            if (item != 0)
                await ZUtility.SetImageAsync(_imageRewardIcons[i], item);
        }
    }
}
