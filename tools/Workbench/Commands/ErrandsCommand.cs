using System.CommandLine;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;
using Zentor.Play;
using Zentor.Server;
using Zentor.Server.Lobby;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class ErrandsCommand : BenchCommand
{
    private readonly Option<int> _draws = Number("--draws", 1000, "Draws of the servers for each errand");

    public ErrandsCommand() : base("errands",
        "Fills the errands of a rich player as its window does, and holds the chance that the window shows against what the servers draw") =>
        Add(_draws);

    protected override int Run(ParseResult given)
    {
        int draws = given.GetValue(_draws);
        Visit.Run(new SessionSettings(), ".", script =>
        {
            string[] way =
            [
                "lobby rich", "tap PageBar/Row/Base", "wait BasePage", "gone Fade", "gone BlockMask",
                "tap btnExpedition", "top " + nameof(UIDeploymentWindow), "gone Fade",
            ];
            foreach (string step in way)
                script.Do(step);
            Design.AllDataSheet design = ZentorDocument.Instance!;
            var rule = new Errands(design, new GameClock(TimeProvider.System, design), new Random());
            List<ZDeploymentGridItemData> errands =
                UIWindowManager.Instance!.TopWindow!.Object.GetBelow<UIDeploymentTesselGridAdapter>()!.Data;
            Console.WriteLine("errand                crews  shown  drawn");
            for (int i = 0; i < errands.Count; i++)
            {
                foreach (string step in (string[])
                    ["tap btnAutoComplete", "tap UIMessageWindow/btnConfirm", "gone UIMessageWindow", "pause 1"])
                {
                    script.Do(step);
                }

                ZDeploymentGridItemData errand = errands[i];
                AirplaneEntity[] aircraft = [.. errand.AirplaneArray.Take(errand.Number).Select(one => one!.Entity!)];
                WingmanEntity[] pilots = [.. errand.PilotArray.Take(errand.Number).Select(one => one!.Entity!)];
                int luck = Enumerable.Range(0, draws)
                    .Count(_ => rule.HasLuck(DispatchEntity.Resolve(errand.DispatchEntityID)!, aircraft, pilots));
                Console.WriteLine($"{LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_MESSION_NAME_1 + i),-22} {errand.Number,4} {Sight.Find("TextChance")?.Get<UIText>()?.Text,5}% {100.0 * luck / draws,5:0.0}%");
                Array.Clear(errand.AirplaneArray); // there may be too few pilots for all errands at once
                Array.Clear(errand.PilotArray);
                if (i < errands.Count - 1)
                    foreach (string step in (string[])["tap btnNext", "pause 1"])
                        script.Do(step);
            }
        });
        return 0;
    }
}
