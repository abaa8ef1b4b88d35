using System.Collections.Concurrent;
using System.Diagnostics;

namespace Zentor.Workbench;

/// <summary>
/// Spreads flights over all cores. A process can have only one battle at a time, so each
/// worker is a process with the same command line. It gets the stages one by one and
/// answers each with some lines, which the first process prints in the order of the stages.
/// </summary>
internal static class Workers
{
    private const string Mark = "BENCH_WORKER";

    // Enclose an answer; the worker may print other text outside.
    private const char Begin = '\u0002', End = '\u0003';

    public static bool IsWorker => Environment.GetEnvironmentVariable(Mark) != null;

    /// <summary>Runs in a worker: answers stages until there are no more.</summary>
    public static void Answer(Func<long, string> lines)
    {
        while (Console.ReadLine() is { } stage)
            Console.Write($"{Begin}{lines(long.Parse(stage))}{End}");
    }

    /// <summary>Returns the exit code: 0 when all workers had 0.</summary>
    public static int Spread(IReadOnlyCollection<long> stages)
    {
        var left = new ConcurrentQueue<(int, long)>(stages.Index());
        var answers = new string?[stages.Count];
        int printed = 0, failed = 0;
        Thread[] threads = [.. Enumerable.Range(0, Math.Min(Environment.ProcessorCount, stages.Count)).Select(_ => new Thread(Work))];
        foreach (Thread thread in threads)
            thread.Start();
        foreach (Thread thread in threads)
            thread.Join();
        return printed < answers.Length ? 1 : failed;

        void Work()
        {
            string[] line = Environment.GetCommandLineArgs();
            var start = new ProcessStartInfo(Environment.ProcessPath!, line)
            {
                RedirectStandardInput = true, RedirectStandardOutput = true,
            };
            start.Environment[Mark] = "1";
            using Process worker = Process.Start(start)!;
            while (left.TryDequeue(out (int Index, long Stage) next))
            {
                worker.StandardInput.WriteLine(next.Stage);
                if (Read(worker.StandardOutput) is not { } answer)
                    break; // the worker has printed the reason
                lock (answers)
                {
                    answers[next.Index] = answer;
                    for (; printed < answers.Length && answers[printed] is { } ready; printed++)
                        Console.Write(ready);
                }
            }

            worker.StandardInput.Close();
            worker.StandardOutput.ReadToEnd();
            worker.WaitForExit();
            if (worker.ExitCode != 0)
                Interlocked.Exchange(ref failed, 1);
        }
    }

    private static string? Read(StreamReader output)
    {
        int letter;
        while ((letter = output.Read()) != Begin)
            if (letter < 0)
                return null;
        var answer = new System.Text.StringBuilder();
        while ((letter = output.Read()) != End)
        {
            if (letter < 0)
                return null;
            answer.Append((char)letter);
        }

        return answer.ToString();
    }
}
