/*
 * Compares a frame in which a training window's slider moves with one in which it is set to the
 * value it already has. Setup gives the account 50 manuals on the server and fetches the update,
 * so that the client knows of them, then opens the window and finds the slider.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Zentor.Tests;

namespace Zentor.Benchmarks;

/// <summary>Moves a slider, which updates the preview of the manuals' effect. It may allocate nothing.</summary>
[MemoryDiagnoser]
public class PilotBenchmarks
{
    private const int Manuals = 50;

    private readonly HeadlessGame _game = new();
    private UISlider _slider = null!;
    private int _chosen;

    [GlobalSetup]
    public void Setup()
    {
        _game.SignIn();
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, 50920001, Manuals);
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        UIPilotTrainItem window = _game.Open<UIPilotTrainItem>(opened => opened.Assign(ZUtility.GetJoinedPilot()[0], false, true));
        _slider = window.Object.Find("Manual_50920001")?.GetBelow<UISlider>() ?? window.Object.GetBelow<UISlider>()!;
        // A thousand moves, twenty rounds through the values 0 to 49.
        for (int i = 0; i < 20 * Manuals; i++)
            Slide(); // all texts have been made once
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void StandStill()
    {
        _game.Do(() => _slider.Value = _chosen);
        _game.Step();
    }

    [Benchmark]
    public void Slide()
    {
        _chosen = (_chosen + 1) % Manuals;
        _game.Do(() => _slider.Value = _chosen);
        _game.Step();
    }
}
