using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Lists of items by layer. An item stands in the list of each of its layers.</summary>
public class ZLayeredList<T> : IDisposable
{
    public const int MAX_LAYERS = 32;

    /// <summary>The layers that have a list.</summary>
    public int UsedLayers;

    /// <summary>The lists by layer; null for layers that were never used. Read only.</summary>
    public List<T>?[] Layers = new List<T>?[MAX_LAYERS];

    /// <summary>Makes room before the flight.</summary>
    public void Prepare(int layers)
    {
        UsedLayers |= layers;
        foreach (int layer in new ZLayeredBits(layers))
            Layers[layer] ??= PoolFactory.RentList<T>(ZWorld.UsualEntities);
    }

    public void Add(T value, int layers)
    {
        Prepare(layers);
        foreach (int layer in new ZLayeredBits(layers))
            Layers[layer]!.Add(value);
    }

    public virtual void Dispose()
    {
        foreach (int layer in new ZLayeredBits(UsedLayers))
            PoolFactory.Return(Layers[layer]);
        UsedLayers = 0;
        Layers = [];
    }
}
