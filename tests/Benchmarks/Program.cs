using BenchmarkDotNet.Running;

// dotnet run -c Release --project tests/Benchmarks -- --inProcess --filter "*Wire*"
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
