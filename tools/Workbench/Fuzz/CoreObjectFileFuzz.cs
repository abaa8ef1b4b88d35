using Zentor.Networking;

namespace Zentor.Workbench.Fuzz;

/// <summary>Damaged core-object files, loaded first and merged into a store that has one.</summary>
public sealed class CoreObjectFileFuzz : IFuzzTarget
{
    private readonly byte[] _file = CoreObjectFile.Build();

    public void Feed(Random random)
    {
        var store = new CoreObjectManager();
        store.loadBinary(Damage.Do(_file, random));
        store.loadBinary(_file);
        store.loadBinary(Damage.Do(_file, random));
    }
}
