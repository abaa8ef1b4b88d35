using System.Globalization;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>The bonus chests of a stage for today: those that are left and those already taken.</summary>
public sealed class UIStageBonusReward : Component
{
    [FromTemplate] private readonly UIImage[] _chestImages = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _chestCount = null;

    /// <summary>Pictures of a chest that is left and of a taken one.</summary>
    [FromTemplate] private readonly Sprite[] _chestSprite = null!;

    /// <summary>Shown when no chest is left.</summary>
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
