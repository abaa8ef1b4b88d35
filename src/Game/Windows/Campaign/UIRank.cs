using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>The best grade of a stage, as a letter. 0 is an S.</summary>
public sealed class UIRank : Component
{
    [FromTemplate] private readonly UIImage[] _images = null!;

    private int _rank = -1;

    public int Rank
    {
        get => _rank;
        set
        {
            if (_rank == value)
                return;
            _rank = value;
            for (int i = 0; i < _images.Length; i++)
                _images[i].Object.SetActive(i == 0);
            ZUtility.SetRankSprite(_images[0], value);
        }
    }
}
