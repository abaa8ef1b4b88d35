using BenchmarkDotNet.Attributes;
using Zentor.Battle;

namespace Zentor.Benchmarks;

/// <summary>
/// A whole flight of 100 seconds with waves, drops and a boss, steered as it was recorded. After the first flights have filled
/// the pools, only a few buffs are allocated.
/// </summary>
[MemoryDiagnoser]
public class BattleFlightBenchmarks
{
    private BattleRecording _recording = null!;
    private ZWorldConfig _config;
    private BattleRunner _runner = null!;

    [GlobalSetup]
    public void Setup()
    {
        _recording = BattleRecording.Read(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "boss-defeated.txt")));
        ZentorDocument.Instance = _recording.Document;
        _config = BattleRunner.DesignConfig(_recording.Stage);
        for (int i = 0; i < 20; i++)
        {
            Begin();
            Fly();
            End();
        }
    }

    [IterationSetup]
    public void Begin() => _runner = new BattleRunner(_recording, _config);

    [IterationCleanup]
    public void End() => _runner.Dispose();

    [Benchmark]
    public void Fly()
    {
        while (_runner.Frame < _recording.Inputs.Count)
            _runner.Update();
    }
}
