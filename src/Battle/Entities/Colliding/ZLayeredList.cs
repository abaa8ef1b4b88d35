using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Files things under each of their layers.</summary>
public class ZLayeredList<T> : IDisposable
{
    public const int MAX_LAYERS = 32;

    /// <summary>The layers that have ever held something.</summary>
    public int UsedLayers;

    /// <summary>By layer; none where nothing has been filed yet. Readers change nothing.</summary>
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
