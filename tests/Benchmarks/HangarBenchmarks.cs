/*
 * Measures opening the hangar, choosing another aircraft and sorting the cards. Setup fills the
 * account, loads the scene, opens the window and shows models in advance, so that first loads
 * aren't measured. Open and Choose both end in Stand, which steps the game until an aircraft is
 * shown, so the waiting counts as well.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Game.Client;
using Zentor.Game.Services;
using Zentor.Game.Windows;
using Zentor.Tests;

namespace Zentor.Benchmarks;

/// <summary>
/// The hangar of a player with 1,000 aircraft, without the device's work. Limits: it opens and sorts within 50 ms, shows an
/// aircraft 0.3 s after the tab was tapped, and another one 0.2 s after its card.
/// </summary>
public class HangarBenchmarks
{
    private const int Owned = 1000;

    private readonly HeadlessGame _game = new();
    private UIHangarMainMenuWindow _hangar = null!;
    private UIAircraftTesselGridAdapter _cards = null!;
    private int _next;

    [GlobalSetup]
    public void Setup()
    {
        _game.SignIn();
        long[] designs = [.. ZentorDocument.Instance!.Airplanes.Keys];
        long player = ZClient.Account!.ID.ID;
        foreach (long design in designs)
            _game.Servers.Patron.Give(player, design, Owned / designs.Length);
        // One answer needn't hold all the aircraft, so updates are fetched until the server has
        // nothing more to tell.
        do
            _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        while (!_game.Servers.Patron.HasHeardAll(player));
        _game.Run(() => GameTools.TryLoadScene("Hangar001"));
        Open();
        _cards = _hangar.Object.GetBelow<UIAircraftTesselGridAdapter>()!;
        Console.WriteLine($"// {_cards.Data.Count} aircraft");
        // The step is half of a design's share: 25 designs would have 40 cards each and a step of
        // 20.
        for (int i = 0; i < _cards.Data.Count; i += Owned / designs.Length / 2)
            Choose(i); // all models have been seen once
    }

    /// <summary>
    /// The window is closed outside the measurement, so each iteration opens it anew.
    /// </summary>
    [IterationCleanup(Target = nameof(FromTheTabToAnAircraft))]
    public void Leave() => _game.Close(_hangar);

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark]
    public void FromTheTabToAnAircraft() => Open();

    /// <summary>
    /// 101 and 1000 share no divisor, so all cards have their turn before one repeats: after 909
    /// comes 10.
    /// </summary>
    [Benchmark]
    public void AnotherAircraft() => Choose(_next = (_next + 101) % Owned);

    [Benchmark]
    public void Sorted()
    {
        // The types 1 to 8 take turns, so a sort doesn't meet cards already in its order.
        _game.Do(() => _cards.Sort((UIAircraftTesselGridAdapter.SortType)(1 + _next++ % 8), true, true));
        _game.Step();
    }

    private void Open()
    {
        _hangar = _game.Open<UIHangarMainMenuWindow>();
        Stand();
    }

    private void Choose(int card)
    {
        _game.Do(_cards.Data[card].Tap);
        Stand();
    }

    private void Stand()
    {
        do
            _game.Step();
        while (_hangar.IsAircraftModelLoading || _hangar.SelectedAircraft == null);
    }
}
