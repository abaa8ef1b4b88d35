/*
 * Measures a game frame while a tutorial step stands waiting, beside the same scene without one.
 * The benchmarks all take one step and differ only in their setup, which passes a script to
 * Prepare. Prepare opens a window, starts the guide and steps on until the scene has come to rest.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Engine;
using Zentor.Game.Tutorial;
using Zentor.Game.Windows;
using Zentor.Tests;

namespace Zentor.Benchmarks;

/// <summary>A frame while the tutorial waits for the player. It may allocate nothing: players read slowly.</summary>
[MemoryDiagnoser]
public class GuideBenchmarks
{
    private readonly HeadlessGame _game = new();

    /// <summary>The scene without a tutorial, for comparison.</summary>
    [GlobalSetup(Target = nameof(Nothing))]
    public void ShowNothing() => Prepare();

    /// <summary>The last of many lines, which stays until the player taps.</summary>
    [GlobalSetup(Target = nameof(StandingLine))]
    public void ShowLine() =>
        Prepare(
            $"<ChatSetup><characters id=\"1002\"/></ChatSetup>{string.Concat(Enumerable.Repeat("<ChatTalk chatStringID=\"850010101\"/>", 200))}",
            lines: 60);

    /// <summary>
    /// The script points at the close button of the window that Prepare opens, and waits for a
    /// window that it doesn't open, so the pointer stays.
    /// </summary>
    [GlobalSetup(Target = nameof(Pointer))]
    public void ShowPointer() =>
        Prepare("<Lead finder=\"UIOptionWindow/CloseButton\" until=\"Nothing NoWindow/AtAll\" textID=\"850020202\" sender=\"tower\"/>");

    [GlobalSetup(Target = nameof(FreePointer))]
    public void ShowFreePointer() =>
        Prepare("<Lead finder=\"UIOptionWindow/CloseButton\" until=\"Nothing NoWindow/AtAll\" free=\"true\"/>");

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void Nothing() => _game.Step();

    [Benchmark]
    public void StandingLine() => _game.Step();

    [Benchmark]
    public void Pointer() => _game.Step();

    [Benchmark]
    public void FreePointer() => _game.Step();

    private void Prepare(string script = "", int lines = 0)
    {
        _game.SignIn();
        _game.Open<UIOptionWindow>();
        GuideManager guides = SceneObject.Create("MASTER").Add<GuideManager>();
        var unit = new GuideUnit("measured", $"<GuideUnit>{script}</GuideUnit>");
        // A faulty script has to stop the run, or an empty scene would be measured in its place.
        foreach (string fault in unit.Faults)
            throw new InvalidDataException(fault);
        // The guide isn't awaited, because it goes on waiting for a player while the frames are
        // measured.
        _game.Start(() => guides.Run(unit)).Forget("measured");
        if (script.Length > 0)
            _game.Run(() => Wait.Until(() => Scenes.FindComponent<UIPointer>() != null || UIChat.Instance!.Object.ActiveSelf));
        // Each tap comes after 60 steps, so that a line has time to appear. With 60 taps on 200
        // lines the talk stays open.
        for (int line = 0; line < lines; line++)
        {
            _game.Step(60);
            _game.Tap("TalkBox");
        }

        _game.Step(600); // it stands
    }
}
