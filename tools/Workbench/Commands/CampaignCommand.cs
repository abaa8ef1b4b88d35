using System.CommandLine;
using System.Text;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class CampaignCommand : BenchCommand
{
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    private readonly Argument<string> _fleets = new("FLEETS") { Description = "A file of month --fleets" };
    private readonly Option<int> _seeds = Number("--seeds", 10, "Flights of each hand");
    private readonly Option<double> _might =
        Number("--might", 1.05, "The fleet's might for each that the stage asks for; 0 for the fleet as it came there");
    private readonly Option<long> _from = Number("--from", 0L, "The first stage");
    private readonly Option<long> _to = Number("--to", long.MaxValue, "The last stage");
    private readonly Option<string?> _data = new("--data") { Description = "A folder of design data; the game's own when left out" };

    public CampaignCommand() : base("campaign",
        "Flies the campaign with fleets that players of month had, and four hands: an ordinary one, and those of month --hand. "
        + "Each cell: flights won, hit points left, seconds, the worst single hit") =>
        Add(_fleets, _seeds, _might, _from, _to, _data);

    protected override int Run(ParseResult given)
    {
        int seeds = given.GetValue(_seeds);
        double share = given.GetValue(_might);
        AllDataSheet document = ZentorDocument.Instance = BattleData.Read(given.GetValue(_data));
        RealFleet[] fleets = RealFleet.Read(given.GetValue(_fleets)!);
        if (Workers.IsWorker)
        {
            Workers.Answer(Row);
            return 0;

            string Row(long stage)
            {
                double asked = document.Stages[stage].DefaultPower;
                RealFleet fleet = share > 0
                    ? fleets.MinBy(fleet => Math.Abs(Math.Log(fleet.Might / (share * asked))))!.WithMight(document, share * asked)
                    : fleets.FirstOrDefault(fleet => fleet.Stage == stage) ?? fleets[^1];
                var line = new StringBuilder($"{stage} {fleet.Might,5}/{asked,-5}");
                foreach (SlowHand? hand in (SlowHand?[])[null, .. SlowHand.All])
                    line.Append(Fly(stage, fleet, seeds, hand));
                return line.Append('\n').ToString();
            }
        }

        Console.WriteLine("stage    might         ordinary               half                   third                  never");
        return Workers.Spread(
            [.. BattleData.Campaign(document).Where(stage => stage >= given.GetValue(_from) && stage <= given.GetValue(_to)).Order()]);
    }

    private static string Fly(long stage, RealFleet fleet, int seeds, SlowHand? hand)
    {
        int won = 0;
        double left = 0, time = 0, worst = 0;
        for (int seed = 1; seed <= seeds; seed++)
        {
            using var runner = new BattleRunner(
                stage, seed, fleet.ConfigFor(stage), new PilotInWind(new Autopilot(Autopilot.OrdinaryEyes, hand)));
            runner.Run(Longest, updated: () =>
            {
                foreach (ZGotDamageArg hit in runner.World.Commands.GotDamages)
                    if (runner.World.MainTeam!.Wingmans.Contains(hit.Entity))
                        worst = Math.Max(worst, (double)hit.Damage.Value / (double)hit.Entity.Attributes!.HP.Max);
            });
            won += runner.Outcome == BattleOutcome.Completed ? 1 : 0;
            left += BattleReport.Left(runner.World);
            time += (double)runner.World.GameTime;
        }

        return $"   {won,2}/{seeds} {left / seeds,4:0%} {time / seeds,3:0} s {worst,3:0%}";
    }
}
