using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The title screen. It settles how the player signs in, logs in at the servers, waits for a tap, looks for new content,
/// fetches the player and leaves for the lobby.
/// </summary>
public sealed partial class ZLoginModule : Module, IUpdated
{
    private const float PulseTime = 1.5f;

    private const long Settings = 810008001;
    private const long SettingsMended = 810011004;
    private const long SettingsLost = 810011005;
    private const long SettingsAloneLost = 810011011;

    [FromTemplate] private readonly SoundClip _BGM = null!;
    [FromTemplate] private readonly UIText text = null!;
    [FromTemplate] private readonly UIImage textBG = null!;
    [FromTemplate] private readonly SceneObject textIcon = null!;
    [FromTemplate] private readonly CanvasGroup BGCanvasGroup = null!;
    [FromTemplate] private readonly CanvasGroup textCanvasGroup = null!;
    [FromTemplate] private readonly UIText version = null!;
    [FromTemplate] private readonly UIText playerID = null!;

    /// <summary>How the screen comes out of the dark that the splash leaves.</summary>
    [FromTemplate] private readonly TimelineDirector _opening = null!;

    /// <summary>Colours of the status line on the bare picture and on its backdrop.</summary>
    [FromTemplate] private readonly Colour _plain = Colour.White;
    [FromTemplate] private readonly Colour _ink = Colour.Black;

    private bool _begun;

    /// <summary>The player sees the screen.</summary>
    public bool Loaded { get; private set; }

    public override void OnLoaded()
    {
        Loaded = true;
        // Of two restarts in quick succession the second has no splash of its own.
        if (!ModuleManager.Instance!.IsSplashScreenShowing)
            DoInit().Forget();
    }

    /// <summary>Escape closes what lies over the screen.</summary>
    public void Update()
    {
        if (Input.WentDown(Key.Escape) && !MessageBox.Instance!.Object.ActiveSelf && UIWindowManager.Instance?.TopWindow is { Closing: false } window)
            window.GoBack().Forget();
    }

    /// <summary>Started when the splash has gone.</summary>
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
                ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, ZDefine.LOCALIZATION_NETWORK_ERROR_NETWORK_NOT_AVAILABLE, MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
        await LoginServer();
        WaitForTap();
        socialAuthBtn.Object.SetActive(CanSignIn);
    }

    /// <summary>A tap anywhere.</summary>
    [BoundInTemplate]
    public async Task OnPress()
    {
        if (ZClient.Instance is not { Connected: true } || socialBindConfirmRoot.ActiveSelf || socialAuthOptionsRoot.ActiveSelf || !BGCanvasGroup.Interactable)
            return;
        socialAuthBtn.Object.SetActive(false);
        TakeTaps(false);
        ShowStatus(ZDefine.LOCALIZATION_LOGIN_CHECK_RESOURCE);
        try
        {
            if (await ZUtility.WillDownloadContent())
                return; // the game is on its way elsewhere
            Destroyed.ThrowIfCancellationRequested();
            ShowStatus(ZDefine.LOCALIZATION_LOGIN_CONNECTING);
            await LoginPlayer();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, nameof(OnPress));
            ModuleManager.Instance!.Loading = false;
            await MessageBox.Instance!.Show(
                ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, StartException.UnlessDiskIsFull(ZDefine.LOCALIZATION_NETWORK_ERROR_CAN_NOT_CONNECT), MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
            WaitForTap();
        }
    }

    /// <summary>Before anybody begins anew: whoever has a copy of their own can still close the game and put it in place.</summary>
    private static async Task TellOfDamage()
    {
        if (SaveManager.Store.Damage is not { } damage)
            return;
        await MessageBox.Instance!.Show(Settings, damage.IsMended ? SettingsMended : Hosts?.RunHere == true ? SettingsAloneLost : SettingsLost, MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
        SaveManager.Store.Damage = null;
    }

    private static ServerHostsConfiguration? Hosts => Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts;

    /// <summary>Servers on this machine need no network.</summary>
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
        long known = SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID);
        if (known != 0 && known != ack.AccId)
        {
            // Somebody else plays here now: nothing that the last one left may meet them.
            QVAnalytics.LogDebugNotice($"[Login] UserID: {ack.ShowID}({ack.AccId}) Reseting");
            ZDataCache.ClearPrefs();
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

        AudioManager.StopMusic();
        AudioManager.StopMusic(isSubChannel: true);
        ModuleManager.Instance!.Loading = true;
        ZUtility.InitHighlightInfo().Forget(); // marks come when they are ready; nobody waits for them
        AccountChangedMonitor.Instance?.Setup();
        Account account = ZClient.Account!;
        if (SaveManager.GetString(ZDefine.KEY_PVP_AI_NAME_LOCATION).Length == 0)
            SaveManager.SetString(ZDefine.KEY_PVP_AI_NAME_LOCATION, account.Location);
        if (account.Tutorial_Steps >= IntroductionSteps)
            ModuleManager.Instance!.LoadModule("Lobby");
        else
            SetupTutorialBattle();
    }

    /// <summary>From this tutorial step on the first flight is over.</summary>
    private const int IntroductionSteps = 10;

    private static void SetupTutorialBattle()
    {
        ZUtility.HandOverFlight(ZentorDocument.Instance!.BattleConfigs.TrainingStage);
        ModuleManager.Instance!.LoadModule("Game");
    }

    private void ShowPlayerID()
    {
        if (SaveManager.GetString(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID) is { Length: > 0 } id)
            playerID.Text = $"ID: {id}";
    }

    /// <summary>What is being done, on the bare picture.</summary>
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
        Task.Run(CallRehearsal.Run).Forget(); // now that there is time
    }

    private void TakeTaps(bool take) => BGCanvasGroup.Interactable = BGCanvasGroup.BlocksTouches = take;
}
