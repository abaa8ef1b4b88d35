namespace Zentor.Battle;

/// <summary>Does something for each layer's entities in every frame.</summary>
public abstract class ZLayeredEntityHandler : ZLayeredEntityList
{
    public void NextFrame()
    {
        foreach (int layer in new ZLayeredBits(UsedLayers))
        {
            if (Layers[layer] is { Count: > 0 } list)
                NextFrame(layer, list);
        }
    }

    public abstract void NextFrame(int layerIndex, List<ZEntity> list);
}
