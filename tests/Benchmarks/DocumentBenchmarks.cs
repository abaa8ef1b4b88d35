using BenchmarkDotNet.Attributes;
using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Benchmarks;

/// <summary>Parsing the design document, and loading the same one a second time.</summary>
[MemoryDiagnoser]
public class DocumentBenchmarks
{
    private byte[] _bytes = [];
    private AllDataSheet? _kept;

    [GlobalSetup]
    public void Read() => _bytes = File.ReadAllBytes(Path.Combine(ContentFolder.Find(), "ZentorDocument"));

    [Benchmark(Baseline = true)]
    public void Parse() => _kept = AllDataSheet.Parser.ParseFrom(_bytes); // kept as the loaded one is: the collector's work counts too

    [Benchmark]
    public Task Load() => ZentorDocument.LoadAsync(_bytes);
}
