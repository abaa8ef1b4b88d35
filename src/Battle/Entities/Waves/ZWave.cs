using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Units that appear one after another.</summary>
public sealed class ZWave : SharedObject<ZWave>
{
    /// <summary>In wave seconds. Units due later never appear.</summary>
    public Fixed Length;

    public ZWaveUnit[] WaveUnits = [];

    /// <summary>The choice names the units, so that one wave serves for many.</summary>
    public static ZWave FromDesign(Design.Wave wave, Design.WaveProb choice)
    {
        List<ZWaveUnit> units = PoolFactory.RentList<ZWaveUnit>();
        for (int i = 0; i < wave.Units.Count && i < choice.Unit.Count; i++)
        {
            if (choice.Unit[i] == 0)
                continue;
            try
            {
                units.Add(ZWaveUnit.FromDesign(wave.Units[i], choice.Unit[i]));
            }
            catch (Exception error)
            {
                Log.Error(error, $"Wave #{choice.Wave} goes without its unit {i}");
            }
        }

        var result = new ZWave { Length = wave.Length, WaveUnits = [.. units] };
        PoolFactory.Return(units);
        return result;
    }
}
