using System.Reflection;
using BenchmarkDotNet.Running;

// dotnet run -c Release --project tests/Benchmarks -- --inProcess --filter "*Wire*"
BenchmarkSwitcher.FromAssembly(Assembly.GetExecutingAssembly()).Run(args);
