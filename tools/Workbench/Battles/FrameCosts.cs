using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Zentor.Workbench.Battles;

/// <summary>
/// Measures single frames on this thread. It counts the thread's own processor time, so that other programs change little, and
/// the usual causes of slow frames: methods compiled for the first time, and garbage collections.
/// </summary>
/// <param name="compiled">Tells which methods were compiled; null to count only the time.</param>
internal sealed class FrameCosts(double limit, CompiledMethods? compiled = null)
{
    private const int ThreadTime = 3; // the system's name for the clock of the calling thread

    private readonly List<double> _times = [];
    private readonly List<string> _slow = [];
    private readonly List<(double When, DateTime Start, DateTime End)> _compiling = [];
    private Moment _before;
    private long _bytes;
    private double _real;
    private double _played;
    private double _longest;

    public int Count => _times.Count;

    /// <summary>
    /// The longest frame, with its likely causes in brackets: milliseconds of compiling, collections, new pages of memory.
    /// </summary>
    public string Longest { get; private set; } = "";

    public void Begin() => _before = Moment.Now();

    /// <param name="when">The frame's time in the list of slow frames.</param>
    public void End(double when)
    {
        Moment now = Moment.Now();
        double spent = now.Time - _before.Time;
        _times.Add(spent);
        _bytes += now.Bytes - _before.Bytes;
        _real += now.Real - _before.Real;
        if (spent > _longest)
        {
            _longest = spent;
            Longest = string.Create(CultureInfo.InvariantCulture,
                $"{spent,5:0.0} ({now.Compiled - _before.Compiled,4:0.0} {now.Collections - _before.Collections} {now.Pages - _before.Pages,5})");
        }

        if (now.Methods > _before.Methods)
            _compiling.Add((when, _before.Date, now.Date));
        if (spent > limit)
            _slow.Add(string.Create(CultureInfo.InvariantCulture,
                $"  {when:0.00} s: {spent:0.0} ms, {now.Compiled - _before.Compiled:0.0} ms of it compiling {now.Methods - _before.Methods} methods, {now.Collections - _before.Collections} collections, {now.Bytes - _before.Bytes} bytes"));
    }

    /// <summary>Runs and measures one frame.</summary>
    public void Run(Action<double> step, double seconds)
    {
        _played += seconds;
        Begin();
        step(seconds);
        End(_played);
    }

    public void Print(string what)
    {
        _times.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{what}: median {_times[_times.Count / 2]:0.00} ms, 99 % within {_times[_times.Count * 99 / 100]:0.00} ms, longest {_times[^1]:0.00} ms; {_slow.Count} of {_times.Count} over {limit} ms; {_bytes / _times.Count} bytes a picture; {_times.Count * 1e3 / _real:0} a second"));
        foreach (string slow in _slow.Take(30))
            Console.WriteLine(slow);
        if (compiled == null)
            return;
        Console.WriteLine($"  {_compiling.Count} compiled methods that were new to them");
        foreach ((double when, DateTime start, DateTime end) in _compiling)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"  {when:0.00} s: {string.Join(", ", compiled.Between(start, end))}"));
    }

    /// <param name="Real">Elapsed time, which includes other threads and programs.</param>
    private readonly record struct Moment(
        DateTime Date, double Time, double Real, double Compiled, long Methods, int Collections, long Bytes, long Pages)
    {
        public static Moment Now()
        {
            _ = clock_gettime(ThreadTime, out TimeSpec time);
            return new Moment(
                DateTime.UtcNow, time.Seconds * 1e3 + time.Nanoseconds / 1e6, Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency,
                JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds, JitInfo.GetCompiledMethodCount(currentThread: true),
                GC.CollectionCount(0), GC.GetAllocatedBytesForCurrentThread(), PagesTouched());
        }
    }

    private readonly record struct TimeSpec(long Seconds, long Nanoseconds);

    [DllImport("libc")]
    private static extern int clock_gettime(int clock, out TimeSpec time);

    /// <summary>Pages of memory that this thread has touched for the first time so far.</summary>
    private static unsafe long PagesTouched()
    {
        // Arguments and fields of getrusage, the system's record of a thread's resources.
        const int OfThisThread = 1, Numbers = 18, Faults = 8;
        long* usage = stackalloc long[Numbers];
        _ = getrusage(OfThisThread, usage);
        return usage[Faults];
    }

    [DllImport("libc")]
    private static extern unsafe int getrusage(int who, long* usage);
}
