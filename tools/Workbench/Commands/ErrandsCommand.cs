using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;
using Zentor.Play;
using Zentor.Server;
using Zentor.Server.Lobby;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class ErrandsCommand : ICommand
{
    public string Name => "errands";

    public string Usage => "[--draws 1000]: fills the errands of a rich player as its window does, and holds the chance that the window shows against so many draws of the servers'";

    public int Run(Arguments arguments)
    {
        int draws = arguments.Number("draws", 1000);
        arguments.Done();
        Visit.Run(new SessionSettings(), ".", script =>
        {
            foreach (string step in (string[])["lobby rich", "tap PageBar/Row/Base", "wait BasePage", "gone Fade", "gone BlockMask", "tap btnExpedition", "top " + nameof(UIDeploymentWindow), "gone Fade"])
                script.Do(step);
            Design.AllDataSheet design = ZentorDocument.Instance!;
            var rule = new Errands(design, new GameClock(TimeProvider.System, design));
            List<ZDeploymentGridItemData> errands = UIWindowManager.Instance!.TopWindow!.Object.GetBelow<UIDeploymentTesselGridAdapter>()!.Data;
            Console.WriteLine("errand                crews  shown  drawn");
            for (int i = 0; i < errands.Count; i++)
            {
                foreach (string step in (string[])["tap btnAutoComplete", "tap UIMessageWindow/btnConfirm", "gone UIMessageWindow", "pause 1"])
                    script.Do(step);
                ZDeploymentGridItemData errand = errands[i];
                AirplaneEntity[] aircraft = [.. errand.AirplaneArray.Take(errand.Number).Select(one => one!.Entity!)];
                WingmanEntity[] pilots = [.. errand.PilotArray.Take(errand.Number).Select(one => one!.Entity!)];
                int luck = Enumerable.Range(0, draws).Count(_ => rule.HasLuck(DispatchEntity.Resolve(errand.DispatchEntityID)!, aircraft, pilots));
                Console.WriteLine($"{LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_MESSION_NAME_1 + i),-22} {errand.Number,4} {Sight.Find("TextChance")?.Get<UIText>()?.Text,5}% {100.0 * luck / draws,5:0.0}%");
                if (i < errands.Count - 1)
                    foreach (string step in (string[])["tap btnNext", "pause 1"])
                        script.Do(step);
            }
        });
        return 0;
    }
}
