/*
 * Notes in a bit mask which layers have lost entities, so that a cleanup walks only those lists;
 * it zeroes the mask at the end, so callers who need the mask must read it first.
 */
namespace Zentor.Battle;

public class ZLayeredEntityList : ZLayeredList<ZEntity>
{
    /// <summary>The layers that may hold entities that are gone.</summary>
    public int DisposedLayers;

    public bool AnyDisposed => DisposedLayers != 0;

    public void MarkDisposed(int layers) => DisposedLayers |= layers;

    public virtual void CleanupDisposed()
    {
        foreach (int layer in new ZLayeredBits(DisposedLayers))
            ZUtil.CleanupDisposed(Layers[layer]);
        DisposedLayers = 0;
    }
}
