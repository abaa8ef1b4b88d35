using System.Diagnostics;
using Zentor.Ahead;

// Zentor.Ahead COMPILER LIBRARY ARGUMENTS…: compiles the library, twice. The compiler leaves out parts of async methods unless a
// profile names them, and only the first result has all the names.
(string compiler, string[] arguments) = (args[0], args[1..]);
var wanted = new WantedMethods();
int failure = Run("--print-repro-instructions", line => wanted.AddFrom(line));
if (failure != 0 || wanted.Count == 0)
    return failure;

string profile = Path.GetTempFileName();
try
{
    wanted.Write(profile, Path.GetFileNameWithoutExtension(arguments[0]));
    return Run($"--mibc:{profile}", _ => { });
}
finally
{
    File.Delete(profile);
}

int Run(string option, Action<string> hear)
{
    using Process process = Process.Start(new ProcessStartInfo(compiler, [.. arguments, option]) { RedirectStandardOutput = true })!;
    while (process.StandardOutput.ReadLine() is { } line)
        hear(line);
    process.WaitForExit();
    return process.ExitCode;
}
