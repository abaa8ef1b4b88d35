using BenchmarkDotNet.Running;

// dotnet run -c Release --project tests/Benchmarks -- --filter "*Wire*"
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
