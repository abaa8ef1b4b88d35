/*
 * Presents a tryout stage and starts it. Assign stores the ID, and Refresh follows it through the
 * data sheets to the stage and aircraft, then fills the texts, cost and rewards while the model
 * loads separately. The model is placed in the shared hangar, but this window owns it and destroys
 * it when it is disabled. Confirming checks the energy, asks the server to enter the stage, plays
 * the energy animation and only then loads the game module. The stage ID and cost set by Refresh
 * are what the confirm step uses.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Offers a flight with a lent aircraft, which is shown in the hangar's scene, with its rewards.</summary>
public sealed class UITryoutWindow : UIGenericWindow
{
    /// <summary>Scale for one unit of zoom.</summary>
    private const float ZoomStep = -0.0033f;

    /// <summary>Seconds of the energy's animation.</summary>
    private const double EnergySeconds = 1.2;

    [FromTemplate] private readonly UIText _textAircraftName = null!;
    [FromTemplate] private readonly UIRarity _uiAircraftRarity = null!;
    [FromTemplate] private readonly UIMightInfo _recommendSpeed = null!;
    [FromTemplate] private readonly UIMightInfo _recommendMight = null!;
    [FromTemplate] private readonly UIText _textStageDesc = null!;
    [FromTemplate] private readonly UIStageReward _uiStageReward = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIText _textCostAP = null!;
    [FromTemplate] private readonly UIImage _imageCostAP = null!;

    private bool _isTestMode;
    private long _stageID;
    private long _stageTryoutID;
    /// <summary>
    /// Energy for the flight; 0 means that it is free, which also skips the energy animation.
    /// </summary>
    private long _costAP;
    /// <summary>
    /// The model now in the hangar, or null. RemoveModel has to run before another one is stored,
    /// or the old one would stay in the scene.
    /// </summary>
    private SceneObject? _aircraftModel;

    public override bool LeadsToFlight => true;

    public void Assign(long stageTryoutID, bool isTestMode)
    {
        _stageTryoutID = stageTryoutID;
        _isTestMode = isTestMode;
        // Not awaited: the texts and cost are filled before Assign returns, while rewards and
        // model may arrive later.
        Refresh().Forget();
    }

    /// <summary>
    /// Going back does the same as the cancel button, so both ways leave for the Mission page.
    /// </summary>
    public override Task GoBack() => ButtonCancelOnClick();

    [BoundInTemplate]
    public void OnDrag(PointerEvent pointer) => UIModelHangar.Instance?.ManualRotate(pointer.Delta.X, pointer.Delta.Y);

    [BoundInTemplate]
    public void OnZoom(PointerEvent pointer) => UIModelHangar.Instance?.ManualZoomIn(pointer.Scroll.X * ZoomStep);

    /// <summary>Opens the Mission page again, because this window uses another scene.</summary>
    public static Task ButtonCancelOnClick() => UIShortcut.Enter(ZLobbyModule.LobbyPage.Mission);

    public async Task ButtonConfirmOnClick()
    {
        // The button isn't disabled when energy is short. A tap then offers to recharge, and
        // nothing is sent to the server.
        if (!CheckApEnough())
        {
            await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_ENERGY_CHARGING);
            return;
        }

        using ZMonitor.Lockable entry = ZMonitor.TryEnter(this); // ignores a second tap, which would enter the stage again
        if (!entry)
            return;
        NetStageEnterAck ack = await ZClient.Instance!.StageEnter(_stageID, EFleetType.EFleetType_FleetMain, 0);
        if (!ack.Succeed())
            return;
        // Stays on after success, so nothing can be tapped while the game module loads. Only a
        // failure lifts it, in the catch block, which then passes the exception on.
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            int energy = GameTools.GetCurrentAP();
            if (_costAP > 0)
            {
                // The animation runs from the current energy to the rest: with 50 energy and a
                // cost of 12, it goes from 50 to 38. The wait below lets it play before the scene
                // changes.
                new ZentorEvenAPPerformArgs(energy, energy - (int)_costAP, _imageCostAP.Transform, toBattleEffect: true).SendEvent();
                await Wait.Seconds(EnergySeconds, Destroyed);
            }

            EnterGameScene();
        }
        catch
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
            throw;
        }
    }

    /// <summary>Shows all details of the lent aircraft.</summary>
    [BoundInTemplate]
    public void ButtonInfoOnClick()
    {
        if (ZentorDocument.Instance!.StageTryout.TryGetValue(_stageTryoutID, out StageTryout? tryout))
            ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(ZUtility.GetDummyAircraftData(tryout.Leader.AircraftID), 0));
    }

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(ButtonCancelOnClick);
        _btnConfirm.Click.Add(ButtonConfirmOnClick);
        // Energy can change while the window is open, for example after recharging, so the cost is
        // drawn again.
        this.Listen(EGameEvent.PLAYER_AP_CHANGED, RefreshConfirmButton);
    }

    protected override void OnWindowEnable()
    {
        // The hangar belongs to another scene and may be absent, so it is checked before use, here
        // and on disabling.
        if (UIModelHangar.HasInstance())
        {
            UIModelHangar hangar = UIModelHangar.Instance!;
            hangar.StartAutoRotate();
            hangar.ChangeAutoRotateIdleTime(5);
            hangar.ResetCamAniRootRotate();
            hangar.ResetCamAniRootScale();
        }
    }

    protected override void OnWindowDisable()
    {
        RemoveModel();
        if (UIModelHangar.HasInstance())
            UIModelHangar.Instance!.StopAutoRotate();
    }

    /// <summary>
    /// Looks up a row and logs a missing one, such as "Invalid stage ID 7". The null result lets
    /// callers test and leave in a single pattern.
    /// </summary>
    private static T? Find<T>(IDictionary<long, T> sheet, long id, string what) where T : class
    {
        if (!sheet.TryGetValue(id, out T? row))
            Log.Error($"Invalid {what} ID {id}");
        return row;
    }

    private async Task Refresh()
    {
        // Reset first, so that leaving early on a missing row can't keep the cost of an earlier
        // tryout.
        _costAP = 0;
        AllDataSheet sheets = ZentorDocument.Instance!;
        if (Find(sheets.StageTryout, _stageTryoutID, "stage try out") is not { } tryout)
            return;
        _stageID = tryout.StageID;
        if (Find(sheets.Stages, _stageID, "stage") is not { } stage
            || Find(sheets.Airplanes, tryout.Leader.AircraftID, "aircraft") is not { } aircraft)
        {
            return;
        }

        _textAircraftName.Text = ZContentManager.Assets.GetAircraft(tryout.Leader.AircraftID).Name;
        _uiAircraftRarity.Rarity = (int)aircraft.Star;
        _recommendSpeed.Assign((float)stage.DefaultThrust, 0, 0);
        _recommendMight.Assign((float)stage.DefaultPower, 0, 0);
        _textStageDesc.Text = LocalizationManager.Get(tryout.DescriptionID);
        if (stage.StageCost != 0)
            _costAP = ZUtility.GetEnergyCost(stage);
        RefreshConfirmButton();
        // Started without waiting, so a slow model doesn't hold up the rewards.
        RefreshAircraftModel(aircraft).Forget();
        await _uiStageReward.Assign(tryout.RewardID, clear: false);
    }

    private async Task RefreshAircraftModel(Airplane aircraft)
    {
        // The old aircraft goes at once, so it isn't shown under the new name while the next one
        // loads.
        RemoveModel();
        // Remembered to notice, after loading, that another tryout was assigned in the meantime.
        long assigned = _stageTryoutID;
        if (Find(ZentorDocument.Instance!.AirplaneSkins, aircraft.SkinID.FirstOrDefault(), "aircraft skin") is not { } skin)
            return;
        Template? template = await ResourceBundle.LoadAsync<Template>($"zentor/prefabs/{skin.Prefab}_Hangar");
        // The result is dropped if loading failed, the tryout changed, the hangar is gone or the
        // window no longer runs. Otherwise a model could appear after the window's own cleanup.
        if (template == null || assigned != _stageTryoutID || !UIModelHangar.HasInstance() || !IsRunning)
            return;
        // Needed a second time: if the same tryout is assigned twice, both loads pass the check
        // above, and the later one has to replace the earlier one's model.
        RemoveModel();
        _aircraftModel = template.Instantiate();
        UIModelHangar.Instance!.SetAircraft(_aircraftModel);
    }

    private void RemoveModel()
    {
        GameTools.Destroy(_aircraftModel);
        _aircraftModel = null;
    }

    /// <summary>
    /// Energy equal to the cost is enough: 12 covers a cost of 12.
    /// </summary>
    private bool CheckApEnough() => GameTools.GetCurrentAP() >= _costAP;

    private void RefreshConfirmButton() => ZUtility.ShowCost(_textCostAP, _costAP, CheckApEnough());

    private void EnterGameScene()
    {
        Log.Info($"Entering tryout stage, stage ID: {_stageID}, stage tryout ID: {_stageTryoutID}");
        // The flight's data and the page setting are stored before the module is loaded, so they
        // are in place when it starts.
        ZUtility.HandOverFlight(_stageID, tryout: _stageTryoutID, testMode: _isTestMode);
        GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)ZLobbyModule.LobbyPage.Mission);
        ModuleManager.Instance!.LoadModule(ZDefine.MODULE_GAME);
    }
}
