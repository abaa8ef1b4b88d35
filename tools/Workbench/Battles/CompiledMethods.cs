/*
 * Collects the runtime's events about loaded methods, with time and short name, and keeps those of
 * the creating thread. To ask about a stretch of work, call CatchUp after it and then Between, or
 * late events are missing.
 */
using System.Diagnostics.Tracing;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Zentor.Workbench.Battles;

/// <summary>Lists the methods that .NET compiles for the thread that created it.</summary>
internal sealed partial class CompiledMethods : EventListener
{
    private const string Runtime = "Microsoft-Windows-DotNETRuntime";
    private const EventKeywords Compiler = (EventKeywords)0x10;

    /// <summary>
    /// An initializer runs before the base constructor, which can already report event sources, so
    /// the thread and the list are ready for the first event.
    /// </summary>
    private readonly long _thread = gettid();
    private readonly List<(DateTime Time, string Name)> _methods = [];

    /// <summary>Waits for the runtime, which passes its news on a little late.</summary>
    public static void CatchUp() => Thread.Sleep(500);

    public IEnumerable<string> Between(DateTime start, DateTime end)
    {
        // Events may come in on another thread; the copy is made under the lock so that callers
        // can walk through it freely.
        lock (_methods)
            return [.. _methods.Where(method => method.Time >= start && method.Time <= end).Select(method => method.Name)];
    }

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name == Runtime)
            EnableEvents(source, EventLevel.Verbose, Compiler);
    }

    protected override void OnEventWritten(EventWrittenEventArgs e)
    {
        // Compares only the beginning, as the event's name can end in a version such as "_V1".
        if (e.OSThreadId != _thread || e.EventName?.StartsWith("MethodLoadVerbose", StringComparison.Ordinal) != true)
            return;
        // Drops the namespaces: "Zentor.Battle.ZWorld" and "Step" become "ZWorld.Step".
        lock (_methods)
            _methods.Add((e.TimeStamp, $"{Namespaces().Replace((string)e.Payload![6]!, "")}.{e.Payload[7]}"));
    }

    [GeneratedRegex(@"(\w+\.)+")]
    private static partial Regex Namespaces();

    /// <summary>
    /// The system's thread number, to match OSThreadId; .NET's managed thread ID is a different
    /// one.
    /// </summary>
    [DllImport("libc")]
    private static extern int gettid();
}
