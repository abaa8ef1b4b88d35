/*
 * Measures frames of a headless game whose interface carries highlight marks. Setup signs in,
 * creates the aircraft objects, hands the account the first 1,000 and lets the marks settle before
 * anything is timed. Own replaces the account's aircraft list and Tell sends the event that
 * announces it, so a later change takes both, in that order.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Networking;
using Zentor.Tests;

namespace Zentor.Benchmarks;

/// <summary>
/// A frame of a quiet lobby, without "new" marks and with all of them: both should cost the same. And a new aircraft among 1,000:
/// its mark appears on the hangar's tab within two frames.
/// </summary>
[MemoryDiagnoser]
public class HighlightBenchmarks
{
    private const int Aircraft = 1000;

    private static readonly string[] _places =
    [
        "Hangar", "Base", "Carrier", "Mission", "Shop", "Shop.Free", "PlayerInfo",
        "Hangar.Aircraft.New", "Hangar.Upgrade", "Hangar.Warehouse", "Carrier.ElitePass",
    ];

    private readonly HeadlessGame _game = new();
    private UIHighlight _tab = null!;
    private int _next;

    [Params(0, 200)]
    public int Marks { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _game.SignIn();
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        long[] designs = [.. ZentorDocument.Instance!.Airplanes.Keys];
        // Two more than are owned at first, because Own lists numbers up to Aircraft + 2 and each
        // needs an object with a design.
        for (int i = 1; i <= Aircraft + 2; i++)
        {
            AirplaneEntity aircraft = AirplaneEntity.Resolve(-i)
                ?? (AirplaneEntity)CoreObjectManager.Instance.createCoreObject(new CoreID(AirplaneEntity.Category, -i));
            aircraft.Template = designs[i % designs.Length];
        }

        Own(Aircraft);
        _game.Run(ZUtility.InitHighlightInfo);
        _tab = Mark("Hangar.Aircraft.New");
        // The places repeat in turn: 200 marks over 11 places give each 18 or 19.
        for (int i = 0; i < Marks; i++)
            Mark(_places[i % _places.Length]);
        _game.Step(600); // all answers are there

        Own(Aircraft + 1);
        int frames = 0;
        // Tell runs once, as the loop's initialiser; after that each pass steps a frame until the
        // mark's first child shows.
        for (Tell(); !_tab.Object.Children[0].ActiveSelf; frames++)
            _game.Step();
        Console.WriteLine($"// {frames} frames until the tab is marked");
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark]
    public void IdleFrame() => _game.Step();

    [Benchmark]
    public void OneMoreAmongAThousand()
    {
        // Alternates between 1,001 and 1,002 aircraft, so from the second call on the list differs
        // from the one before.
        Own(Aircraft + 1 + (_next++ & 1));
        Tell();
        _game.Step(2);
    }

    private static void Own(int count) =>
        ZClient.Account!.AirplaneBackpack = [.. Enumerable.Range(1, count).Select(i => new CoreID(AirplaneEntity.Category, -i))];

    private static void Tell() => new ZentorAccountChangedEventArgs(nameof(Account.AirplaneBackpack), default).SendEvent();

    private UIHighlight Mark(string node) => _game.Start(() =>
        new Template("mark", $"<Use template=\"shared/Highlight\" node=\"{node}\"/>").Instantiate().GetBelow<UIHighlight>()!);
}
