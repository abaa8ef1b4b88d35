/*
 * Starts the test assembly as a second program that a test can kill in the middle of its work.
 * Start passes the name of a job and a path, and Main compares that name with its own methods'
 * names. The job then loops without end.
 */
using System.Diagnostics;
using Zentor.Game.Platform;

namespace Zentor.Game.Tests;

/// <summary>Jobs for a program that a test kills. Each runs until then, or until the test run ends.</summary>
internal static class ChildProcess
{
    public static Process Start(string job, string argument) =>
        Process.Start(new ProcessStartInfo("dotnet", [typeof(ChildProcess).Assembly.Location, job, argument])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
        })!;

    private static void Main(string[] arguments)
    {
        // The jobs never return, so the watch on the input needs a thread of its own. The pipe
        // closes when the parent ends, which ends the child too.
        _ = Task.Run(() =>
        {
            Console.In.ReadToEnd(); // open for as long as the tests run
            Environment.Exit(1);
        });
        if (arguments is [nameof(SavePreferences), var file])
            SavePreferences(file);
        if (arguments is [nameof(NoteEvents), var folder])
            NoteEvents(folder);
    }

    private static void NoteEvents(string folder)
    {
        Device.DataFolder = folder;
        // Line lengths run from 0 to 4999 letters and begin again, so a kill can fall into short
        // and long lines.
        for (int i = 1; ; i++)
            QVAnalytics.LogDebugNotice($"{i} {new string('x', i % 5000)}");
    }

    private static void SavePreferences(string file)
    {
        SaveManager.Store = new Preferences(file);
        for (int count = SaveManager.GetInt("count") + 1; ; count++)
        {
            SaveManager.SetInt("count", count);
            // All 200 texts carry the same count, so a file that mixes two saves can be told by
            // their difference.
            for (int i = 0; i < 200; i++)
                SaveManager.SetString($"text.{i}", $"{count}");
            SaveManager.Flush();
            // Printed only after Flush has returned, so a reader of the output knows which count
            // was saved last.
            Console.WriteLine(count);
        }
    }
}
