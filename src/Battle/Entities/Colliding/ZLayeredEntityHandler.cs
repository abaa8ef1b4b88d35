namespace Zentor.Battle;

/// <summary>Runs a step for the entities of each layer in every frame.</summary>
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
