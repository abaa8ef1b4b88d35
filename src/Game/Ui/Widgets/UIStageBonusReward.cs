using System.Globalization;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A stage's bonus chests of the day: those still there and those already taken.</summary>
public sealed class UIStageBonusReward : Component
{
    [FromTemplate] private readonly UIImage[] _chestImages = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _chestCount = null;

    /// <summary>Still there, taken.</summary>
    [FromTemplate] private readonly Sprite[] _chestSprite = null!;

    /// <summary>Seen when none is left.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _dailyClaimed = null;

    public void Assign(int total, int remaining)
    {
        Object.SetActive(total != 0);
        if (total == 0)
            return;
        for (int i = 0; i < _chestImages.Length; i++)
        {
            _chestImages[i].Object.SetActive(i < total);
            _chestImages[i].OverrideSprite = _chestSprite[i < remaining ? 0 : 1];
        }

        if (_chestCount != null)
        {
            _chestCount.Object.SetActive(remaining >= 1);
            _chestCount.Text = remaining.ToString(CultureInfo.InvariantCulture);
        }

        _dailyClaimed?.Object.SetActive(remaining == 0);
    }
}
