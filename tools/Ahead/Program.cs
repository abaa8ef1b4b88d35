using System.Collections.Concurrent;
using System.Diagnostics;
using Zentor.Ahead;

// Zentor.Ahead COMPILER {LIBRARY RESULT}… OPTIONS…: compiles libraries, several at once. One that can't be compiled has no result.
string compiler = args[0];
string[] files = [.. args.Skip(1).TakeWhile(argument => !argument.StartsWith('-'))], options = args[(1 + files.Length)..];
// The compiler takes all cores, but only half of the time, and 400 MB for the largest library.
var atOnce = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
Parallel.ForEach(
    Partitioner.Create(files.Chunk(2).OrderByDescending(pair => new FileInfo(pair[0]).Length), EnumerablePartitionerOptions.NoBuffering),
    atOnce, pair => Compile(pair[0], pair[1]));

void Compile(string library, string result)
{
    string name = Path.GetFileNameWithoutExtension(library), unfinished = result + ".new";
    Console.WriteLine($"Making the program fast on this machine: {name}");
    Directory.CreateDirectory(Path.GetDirectoryName(result)!);
    // Only when it is complete: half a file, left by somebody who stopped the build, would count as done.
    if (CompileTwice(name, [library, "-o", unfinished, .. options]))
        File.Move(unfinished, result, overwrite: true);
}

// The compiler leaves out parts of async methods unless a profile names them, and only the first result has all the names.
bool CompileTwice(string library, string[] arguments)
{
    var wanted = new WantedMethods();
    if (!Run(arguments, "--print-repro-instructions", wanted.AddFrom))
        return false;
    if (wanted.Count == 0)
        return true;

    string profile = Path.GetTempFileName();
    try
    {
        wanted.Write(profile, library);
        return Run(arguments, $"--mibc:{profile}", _ => { });
    }
    finally
    {
        File.Delete(profile);
    }
}

bool Run(string[] arguments, string option, Action<string> hear)
{
    using Process process = Process.Start(new ProcessStartInfo(compiler, [.. arguments, option]) { RedirectStandardOutput = true })!;
    while (process.StandardOutput.ReadLine() is { } line)
        hear(line);
    process.WaitForExit();
    return process.ExitCode == 0;
}
