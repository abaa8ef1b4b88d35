/*
 * Setting the rarity turns on that many marks from the start of the array and turns off the rest:
 * 2 lights the first two.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows a rarity by its number of marks.</summary>
public sealed class UIRarity : Component
{
    [FromTemplate] private readonly SceneObject[] RarityObject = null!;

    private int _rarity;

    public int Rarity
    {
        get => _rarity;
        set
        {
            _rarity = value;
            for (int i = 0; i < RarityObject.Length; i++)
                RarityObject[i].SetActive(i < value);
        }
    }
}
