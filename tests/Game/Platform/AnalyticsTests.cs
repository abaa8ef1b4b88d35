/*
 * Checks the events that QVAnalytics writes to analytics.jsonl in Device.DataFolder, one JSON
 * object per line. The constructor points that folder at a fresh temporary directory, and Dispose
 * ends the world before deleting it. Events are raised in this process or in a child that gets
 * killed; the Events helper flushes first and then parses each line, so a single broken line fails
 * the test.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Tests;

public sealed class AnalyticsTests : IDisposable
{
    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public AnalyticsTests() => Device.DataFolder = _folder;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Each_step_of_the_tutorial_is_told_when_it_ends_and_begins()
    {
        _world.Services.Add<GameEventManager>();
        _world.Services.Add<QVAnalytics>();
        _world.Step(3);
        // Step 20 comes twice, but only "ChooseName Complete" is told again, not "MissionUnlock
        // Start". The special step sent after the loop adds nothing to the seven expected entries,
        // although its number is 10 too.
        foreach (int step in new[] { 10, 20, 22, 20, 10000 })
            new ZentorEventTutorialStepSyncedArgs(ETutorialStepsType.ETutorialStepsType_Steps, step, 0).SendEvent();
        new ZentorEventTutorialStepSyncedArgs(ETutorialStepsType.ETutorialStepsType_SpecialSteps, 10, 3).SendEvent();
        Assert.Equal(
            [
                "FTUELevelFinish Complete", "ChooseName Start", "ChooseName Complete", "MissionUnlock Start",
                "Chapter1Unlock Start", "ChooseName Complete", "GuideFinish Complete",
            ],
            Events().Select(told => $"{told["parameters"]!["tutorialStepID"]} {told["parameters"]!["status"]}"));
    }

    [Fact]
    public void A_killed_program_leaves_only_lines_that_can_be_read()
    {
        string file = Path.Combine(_folder, "analytics.jsonl");
        for (int run = 0; run < 3; run++)
        {
            long before = Length();
            using Process child = ChildProcess.Start("NoteEvents", _folder);
            // Compares with != and not with >, because a file that was replaced can be shorter
            // than before. The two minutes bound the wait for a child that writes nothing.
            bool written = SpinWait.SpinUntil(() => Length() != before, TimeSpan.FromMinutes(2)); // also while events never stop coming
            child.Kill();
            child.WaitForExit();
            Assert.True(written);
        }

        // The fragment has no line end and isn't valid JSON, so parsing in Events would throw if
        // it stayed in the file or if the next event were appended to the same line.
        File.AppendAllText(file, "{\"event\":\"torn"); // as a full disk or a lost power line leaves it
        QVAnalytics.LogDebugNotice("still here");
        Assert.Equal("still here", (string?)Events()[^1]["parameters"]!["message"]);
        // The shift binds tighter than the comparison: the limit is 4 x 1,048,576 = 4,194,304
        // bytes.
        Assert.True(Length() < 4 << 20);

        long Length() => new FileInfo(file) is { Exists: true } found ? found.Length : 0; // one look: a full file is replaced meanwhile
    }

    [Fact]
    public void A_file_that_cannot_be_written_is_told_once()
    {
        // A directory that bears the file's name makes every attempt to open it for writing fail.
        Directory.CreateDirectory(Path.Combine(_folder, "analytics.jsonl"));
        int told = 0;
        void Count(LogLevel level, string text) => told += text.Contains("Events can't be written") ? 1 : 0;
        Log.Written += Count;
        for (int i = 0; i < 3; i++)
        {
            QVAnalytics.LogDebugNotice("lost");
            QVAnalytics.Flush();
        }

        Log.Written -= Count;
        Assert.Equal(1, told);
    }

    private List<JsonNode> Events()
    {
        QVAnalytics.Flush();
        return [.. File.ReadAllLines(Path.Combine(_folder, "analytics.jsonl")).Select(line => JsonNode.Parse(line)!)];
    }
}
