using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The stars for a place in the race.</summary>
public sealed class UIPVPGroupingStarInfo : Component
{
    /// <summary>Texts for the first places; the last one is for all others.</summary>
    private const long FirstPlace = 810009603;

    private const int Places = 5;

    [FromTemplate] private readonly UIText _textPosition = null!;
    [FromTemplate] private readonly UIImage[] _imageStarList = null!;
    [FromTemplate] private readonly Sprite _imageResStarFull = null!;
    [FromTemplate] private readonly Sprite _imageResStarHalf = null!;

    /// <param name="position">The place, from 1.</param>
    public void SetPosition(int position) =>
        _textPosition.Text = position is >= 1 and <= Places ? LocalizationManager.Get(FirstPlace + position - 1) : "";

    /// <param name="count">The number of half stars.</param>
    public void SetStarCount(int count)
    {
        for (int i = 0; i < _imageStarList.Length; i++)
        {
            _imageStarList[i].Object.SetActive(count > 2 * i);
            _imageStarList[i].Sprite = count == 2 * i + 1 ? _imageResStarHalf : _imageResStarFull;
        }
    }
}
