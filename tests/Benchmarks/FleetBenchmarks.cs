/*
 * Measures how long the formation window takes to fill a fleet automatically under each plan.
 * Setup signs in, has the server give the aircraft, fetches them in several answers and only then
 * opens the window for a fixed stage. The benchmark repeats the selection on that same open
 * window.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Core;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Zentor.Tests;
using static Zentor.Game.Windows.UIFormationAutoWindow;

namespace Zentor.Benchmarks;

/// <summary>
/// A fleet of a player with 1,000 aircraft and all skills. Limit: 50 ms for a whole new one, with the window's drawing.
/// </summary>
[MemoryDiagnoser]
public class FleetBenchmarks
{
    private const int Owned = 1000;

    private readonly HeadlessGame _game = new();
    private UIFormationWindow _window = null!;

    [Params(AutoType.Balance, AutoType.Defence, AutoType.Attack)]
    public AutoType Plan { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _game.SignIn();
        long account = ZClient.Account!.ID.ID;
        _game.Servers.Patron.Endow(account);
        long[] designs = [.. ZentorDocument.Instance!.Airplanes.Keys];
        foreach (long design in designs)
            _game.Servers.Patron.Give(account, design, Owned / designs.Length);
        // The division above rounds down, so the total may stay below Owned: 30 designs would get
        // 33 each, 990 in all. The limit of 20 requests ends the loop in that case.
        for (int i = 0; i < 20 && ZUtility.GetOwnedAircraft().Count < Owned; i++)
            _game.Run(ZClient.Instance!.GetPlayerInfo); // as much as fits into an answer
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20010105L);
        _window = _game.Open<UIFormationWindow>();
        Console.WriteLine($"// {ZUtility.GetSelectableAircraftsByStage(20010105).Count} aircraft, {ZUtility.GetAllSkillData().Count(skill => skill.Unlocked)} skills, {ZUtility.GetJoinedPilot().Count} pilots");
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark]
    public void Auto() => _game.Do(() => _window.FormationAutoTypeSelected(Plan));
}
