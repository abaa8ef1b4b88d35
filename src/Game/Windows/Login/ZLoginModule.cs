using System.Net;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The title screen. It signs the player in, logs in at the servers, waits for a tap, checks for new content, loads the player's state and
/// opens the lobby.
/// </summary>
public sealed partial class ZLoginModule : Module, IUpdated
{
    private const float PulseTime = 1.5f;

    private const long Settings = 810008001;
    private const long SettingsMended = 810011004;
    private const long SettingsLost = 810011005;
    private const long SettingsAloneLost = 810011011;
    private const long OtherVersion = 810011017;

    [FromTemplate] private readonly SoundClip _BGM = null!;
    [FromTemplate] private readonly UIText text = null!;
    [FromTemplate] private readonly UIImage textBG = null!;
    [FromTemplate] private readonly SceneObject textIcon = null!;
    [FromTemplate] private readonly CanvasGroup BGCanvasGroup = null!;
    [FromTemplate] private readonly CanvasGroup textCanvasGroup = null!;
    [FromTemplate] private readonly UIText version = null!;
    [FromTemplate] private readonly UIText playerID = null!;

    /// <summary>Lets the screen appear after the splash.</summary>
    [FromTemplate] private readonly TimelineDirector _opening = null!;

    /// <summary>Colours of the status line on the picture, and on its own background.</summary>
    [FromTemplate] private readonly Colour _plain = Colour.White;
    [FromTemplate] private readonly Colour _ink = Colour.Black;

    private bool _begun;

    /// <summary>True when the player sees the screen.</summary>
    public bool Loaded { get; private set; }

    public override void OnLoaded()
    {
        Loaded = true;
        // After two quick restarts there is only one splash.
        if (!ModuleManager.Instance!.IsSplashScreenShowing)
            DoInit().Forget();
    }

    /// <summary>Lets Escape close what covers the screen.</summary>
    public void Update()
    {
        if (Input.WentDown(Key.Escape) && !MessageBox.Instance!.Object.ActiveSelf
            && UIWindowManager.Instance?.TopWindow is { Closing: false } window)
        {
            window.PressEscape().Forget();
        }
    }

    /// <summary>Starts the login. Called when the splash is gone.</summary>
    public async Task DoInit()
    {
        if (_begun)
            return;
        _begun = true;
        _opening.Play();
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_CHECK_NETWORK);
        textCanvasGroup.FadeTo(0.5f, PulseTime).Unscaled().Ease(Ease.InOutSine).Repeat(thereAndBack: true);
        AudioManager.PlayMusic(_BGM);
        ShowPlayerID();
        version.Text = $"Ver.{Device.Version}";
        await TellOfDamage();
        while (!HasWayToServer())
            await MessageBox.Instance!.Show(
                ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, ZDefine.LOCALIZATION_NETWORK_ERROR_NETWORK_NOT_AVAILABLE,
                MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
        await LoginServer();
        WaitForTap();
        socialAuthBtn.Object.SetActive(CanSignIn);
    }

    /// <summary>Called for a tap anywhere.</summary>
    [BoundInTemplate]
    public async Task OnPress()
    {
        if (ZClient.Instance is not { Connected: true } || socialBindConfirmRoot.ActiveSelf
            || socialAuthOptionsRoot.ActiveSelf || !BGCanvasGroup.Interactable)
        {
            return;
        }

        socialAuthBtn.Object.SetActive(false);
        TakeTaps(false);
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_CHECK_RESOURCE);
        try
        {
            if (await ZUtility.WillDownloadContent())
                return; // another module is being loaded
            Destroyed.ThrowIfCancellationRequested();
            ShowStatus(ZDefine.LOCALIZATION_LOGIN_CONNECTING);
            await LoginPlayer();
        }
        catch (Exception error) when (error is not OperationCanceledException && ModuleManager.Instance is not { IsRestarting: true })
        {
            Log.Error(error, nameof(OnPress));
            ModuleManager.Instance!.Loading = false;
            bool isOtherVersion = error is AssetBundleLoaderException { Status: (int)HttpStatusCode.Gone };
            long text = isOtherVersion ? OtherVersion : StartException.UnlessDiskIsFull(ZDefine.LOCALIZATION_NETWORK_ERROR_CAN_NOT_CONNECT);
            await MessageBox.Instance!.Show(ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, text,
                MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
            WaitForTap();
        }
    }

    /// <summary>
    /// Tells that the saved game is damaged, before a new one starts: the player may have a copy and can still close the game to restore
    /// it.
    /// </summary>
    private static async Task TellOfDamage()
    {
        if (SaveManager.Store.Damage is not { } damage)
            return;
        await MessageBox.Instance!.Show(
            Settings, damage.IsMended ? SettingsMended : Hosts?.RunHere == true ? SettingsAloneLost : SettingsLost,
            MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
        SaveManager.Store.Damage = null;
    }

    private static ServerHostsConfiguration? Hosts => Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts;

    /// <summary>Local servers need no network.</summary>
    private static bool HasWayToServer() =>
        DeviceInfo.HasNetwork || Uri.TryCreate(Hosts?.LoginUrl, UriKind.Absolute, out Uri? address) && address!.IsLoopback;

    private async Task LoginServer()
    {
        Log.Info("[LoginModule] Checking IP");
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_CHECK_IP_AREA);
        await ZClient.Instance!.LookupIPAndGeolocation(false);
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_CHECK_SOCIAL_NETWORK);
        await ChooseSignIn();

        Log.Info("[LoginModule] Start Login Server");
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_TO_SERVER);
        NetLoginAck ack = await ZClient.Instance!.Reconnect();
        if (!ack.Succeed())
            return;
        string? last = SaveManager.HasKey(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID)
            ? SaveManager.GetString(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID) : null;
        long known = SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID);
        bool isOther = known != ack.AccId || last != ack.ShowID; // each server has an account 1
        if (isOther)
            ZDataCache.ChangePlayer(last, ack.ShowID);
        if (isOther && known != 0)
        {
            // Another player has signed in, who mustn't find the data of the last one.
            QVAnalytics.LogDebugNotice($"[Login] UserID: {ack.ShowID}({ack.AccId}) Reseting");
            GameData.Clear();
        }

        if (QVAnalytics.UserID != ack.ShowID)
        {
            AnalyticsFile.UserID = ack.ShowID;
            QVAnalytics.LogDebugNotice($"[DDNA] UserID Dismatch {ack.ShowID} :: {QVAnalytics.UserID}, fixed");
        }

        SaveManager.SetString(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID, ack.ShowID);
        SaveManager.SetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID, ack.AccId);
        ShowPlayerID();
    }

    private async Task LoginPlayer()
    {
        if (!(await ZClient.Instance!.GetPlayerInfo()).Succeed())
        {
            WaitForTap();
            return;
        }

        if (HasUnknownThings(ZClient.Account!))
        {
            long text = Hosts?.RunHere == true ? StartException.SavedGameOfLaterVersion : OtherVersion;
            await MessageBox.Instance!.Show(ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, text,
                MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
            WaitForTap();
            return;
        }

        AudioManager.StopMusic();
        AudioManager.StopMusic(isSubChannel: true);
        ModuleManager.Instance!.Loading = true;
        ZUtility.InitHighlightInfo().Forget(); // not awaited: badges appear when they are ready
        AccountChangedMonitor.Instance?.Setup();
        Account account = ZClient.Account!;
        if (SaveManager.GetString(ZDefine.KEY_PVP_AI_NAME_LOCATION).Length == 0)
            SaveManager.SetString(ZDefine.KEY_PVP_AI_NAME_LOCATION, account.Location);
        if (account.Tutorial_Steps >= IntroductionSteps)
            ModuleManager.Instance!.LoadModule(ZDefine.MODULE_LOBBY);
        else
            SetupTutorialBattle();
    }

    /// <summary>
    /// True when a later version gave the player something without which hangar and fleets would stay empty, or flights with it
    /// wouldn't begin: its row in the design data is missing here.
    /// </summary>
    private static bool HasUnknownThings(Account account)
    {
        AllDataSheet design = ZentorDocument.Instance!;
        return (account.AirplaneBackpack ?? []).Any(id => AirplaneEntity.Resolve(id.ID) is { } aircraft
                && (IsUnknown(design.Airplanes, aircraft.Template) || IsUnknown(design.AirplaneSkins, aircraft.Skin)))
            || (account.WingmanBackpack ?? []).Any(id => WingmanEntity.Resolve(id.ID) is { } pilot
                && IsUnknown(design.Wingmen, pilot.Template))
            || (account.SpEquipBackpack ?? []).Any(id => SpecialEquipmentEntity.Resolve(id.ID) is { } equipment
                && IsUnknown(design.SpecialEquipments, equipment.Template));

        static bool IsUnknown<T>(IDictionary<long, T> rows, long id) => id != 0 && !rows.ContainsKey(id);
    }

    /// <summary>Step of the tutorial from which on the training flight is done.</summary>
    private const int IntroductionSteps = 10;

    private static void SetupTutorialBattle()
    {
        ZUtility.HandOverFlight(ZentorDocument.Instance!.BattleConfigs.TrainingStage);
        ModuleManager.Instance!.LoadModule(ZDefine.MODULE_GAME);
    }

    private void ShowPlayerID()
    {
        if (SaveManager.GetString(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID) is { Length: > 0 } id)
            playerID.Text = $"ID: {id}";
    }

    /// <summary>Shows what is being done.</summary>
    private void ShowStatus(long textID)
    {
        textBG.Object.SetActive(false);
        textIcon.SetActive(false);
        text.Colour = _plain;
        text.Text = LocalizationManager.Get(textID);
    }

    private void WaitForTap()
    {
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_TAP_TO_START);
        textBG.Object.SetActive(true);
        textIcon.SetActive(true);
        text.Colour = _ink;
        TakeTaps(true);
        Log.Info("[LoginModule] Waiting for a tap");
        Task.Run(CallRehearsal.Run).Forget(); // there is time for it now
    }

    private void TakeTaps(bool take) => BGCanvasGroup.Interactable = BGCanvasGroup.BlocksTouches = take;
}
