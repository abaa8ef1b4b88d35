using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class StagesCommand : ICommand
{
    // Nobody flies longer; an endless stage ends here.
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    public string Name => "stages";

    public string Usage =>
        "[--seeds N] [--from ID] [--to ID] [--data FILE] [--alone] [--top]: has the autopilot fly every stage and prints a line for each flight";

    public int Run(Arguments arguments)
    {
        int seeds = arguments.Number("seeds", 3);
        long from = arguments.Number("from", 0L), to = arguments.Number("to", long.MaxValue);
        AllDataSheet document = BattleData.Load(arguments.Text("data"), arguments.Has("top"), arguments.Has("alone"));
        arguments.Done();

        Console.WriteLine("stage    seed result    time    hp  kills   boss grades reputation hash");
        int failed = 0;
        foreach (long stage in document.Stages.Keys.Where(id => id >= from && id <= to && document.Stages[id].AIID.Count > 0).Order())
        {
            for (int seed = 1; seed <= seeds; seed++)
            {
                try
                {
                    Console.WriteLine(Fly(stage, seed));
                }
                catch (ArgumentException error)
                {
                    Console.WriteLine($"{stage,-8} {seed,4} {error.Message}");
                    failed++;
                }
            }
        }
        return failed == 0 ? 0 : 1;
    }

    private static string Fly(long stage, int seed)
    {
        using var runner = new BattleRunner(stage, seed, pilot: new Autopilot());
        runner.Run(Longest);
        ZWorld world = runner.World;
        ZCalcuateScore score = world.CalcuateScore!;
        double left = world.MainTeam!.Wingmans.Sum(member => (double)member.Attributes!.HP.Value) / (double)score.MaxLeaderHP;
        return $"{stage,-8} {seed,4} {runner.Outcome,-9} {(double)world.GameTime,5:0.0} {left,5:0%} {score.KillEnemy,4}/{score.TotalEnemy,-4} {score.KillBoss,2}"
            + $"   {(StageGrade)score.StageGrade1}{(StageGrade)score.StageGrade2}{(StageGrade)score.StageGrade3} {score.StageTotalReputation,10}    {runner.Hash:x16}";
    }
}
