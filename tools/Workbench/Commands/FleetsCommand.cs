using System.CommandLine;
using System.Text;
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Play;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;
using static Zentor.Game.Windows.UIFormationAutoWindow;

namespace Zentor.Workbench.Commands;

public sealed class FleetsCommand : BenchCommand
{
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    private readonly Option<int> _seeds = Number("--seeds", 3, "Flights with each fleet");
    private readonly Option<int> _difficulty = Number("--difficulty", 1, "The campaign's difficulty");
    private readonly Option<long> _from = Number("--from", 0L, "The first stage");
    private readonly Option<long> _to = Number("--to", long.MaxValue, "The last stage");
    private readonly Option<int> _below = Number("--below", 0,
        "By how many levels the parts are lower than those that a player has by then");

    public FleetsCommand() : base("fleets",
        "Has the formation's Auto choose among one of each aircraft and the autopilot fly what it chose; the balanced fleet also with two and four aircraft. Each cell: flights won, hit points left, seconds") =>
        Add(_seeds, _difficulty, _from, _to, _below);

    protected override int Run(ParseResult given)
    {
        int seeds = given.GetValue(_seeds), below = given.GetValue(_below);
        if (!Workers.IsWorker)
        {
            Console.WriteLine("stage    parts   2 aircraft      4 aircraft      5, balanced     defence         attack");
            return Workers.Spread([.. BattleData.Read(null).Stages
                .Where(stage => stage.Key >= given.GetValue(_from) && stage.Key <= given.GetValue(_to)
                    && stage.Value is { GameMode: Design.GameMode.Main, AIID.Count: > 0 }
                    && stage.Key / 100 % 100 == given.GetValue(_difficulty))
                .Select(stage => stage.Key).Order()]);
        }

        Visit.Run(new SessionSettings(), ".", script =>
        {
            script.Do("lobby");
            Design.AllDataSheet design = ZentorDocument.Instance!;
            HashSet<long> own = [.. ZUtility.GetOwnedAircraft().Select(aircraft => aircraft.DesignID)];
            script.Do("give " + string.Join(' ', design.Airplanes.Keys.Except(own).Concat(design.Wingmen.Keys)));
            Workers.Answer(stage =>
            {
                int parts = Math.Max(1, BattleData.FittingParts(design, design.BattleConfigs, stage) - below);
                foreach (ZAircraftData aircraft in ZUtility.GetOwnedAircraft())
                    Fit(aircraft, parts);
                script.Do($"note {ZDefine.KEY_GAME_STAGE_ID} {stage}");
                var line = new StringBuilder($"{stage} {parts,5}");
                foreach (AutoType plan in Enum.GetValues<AutoType>())
                {
                    ZWorldConfig fleet = Choose(script, plan);
                    foreach (int size in plan == AutoType.Balance ? [2, 4, 5] : (int[])[5])
                        line.Append($"   {Fly(stage, Only(fleet, size), seeds)}");
                }

                return line.Append('\n').ToString();
            });
        });
        return 0;
    }

    private static ZWorldConfig Choose(DriveScript script, AutoType plan)
    {
        script.Do("open " + nameof(UIFormationWindow));
        var window = (UIFormationWindow)UIWindowManager.Instance!.TopWindow!;
        window.FormationAutoTypeSelected(plan);
        script.Wait(window.ServerFleetChange());
        script.Wait(window.Close());
        return ZGameModule.GetWorldConfig(true, 0);
    }

    /// <summary>The fleet with only so many aircraft: the leader, then wingmen, then supports.</summary>
    private static ZWorldConfig Only(ZWorldConfig fleet, int size)
    {
        fleet.Team.Supports = [.. fleet.Team.Supports.Take(size - 1 - fleet.Team.Wingmans.Length)];
        fleet.Team.Wingmans = [.. fleet.Team.Wingmans.Take(size - 1)];
        return fleet;
    }

    private static void Fit(ZAircraftData aircraft, int parts)
    {
        Design.Airplane row = aircraft.Design!;
        Networking.AirplaneEntity own = aircraft.Entity!;
        own.EngineLv = Math.Min(parts, row.Engine.Count);
        own.ArmorLv = Math.Min(parts, row.Armor.Count);
        own.FireControlLv = Math.Min(parts, row.FireControl.Count);
        own.GunLv = Math.Min(parts, row.Gun?.LV.Count ?? 0);
        own.RocketLv = Math.Min(parts, row.Rocket?.LV.Count ?? 0);
        own.MissileLv = Math.Min(parts, row.Missile?.LV.Count ?? 0);
    }

    private static string Fly(long stage, ZWorldConfig fleet, int seeds)
    {
        int won = 0;
        double left = 0, time = 0;
        for (int seed = 1; seed <= seeds; seed++)
        {
            using var runner = new BattleRunner(stage, seed, fleet, new Autopilot());
            runner.Run(Longest);
            won += runner.Outcome == BattleOutcome.Completed ? 1 : 0;
            left += BattleReport.Left(runner.World);
            time += (double)runner.World.GameTime;
        }

        return $"{won}/{seeds} {left / seeds,4:0%} {time / seeds,4:0} s";
    }
}
