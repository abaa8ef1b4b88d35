/*
 * Brings the game up behind splash and loading panel, and supplies modules and their scenes by
 * name. Load runs Initialize, whose steps build on each other: bundles, design data, texts, main
 * panel, scene bundle. Only then does LoadingObserver listen for loading events. It stores the
 * wanted state, UpdatePanel applies it a frame later, and Covered watches the same fields. Reload
 * only tears down and sets _isRestart, so a Load must follow. Between the two the main panel is
 * missing, and code that uses it has to allow for that.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.App;

/// <summary>Starts the game: loads what all modules need, shows splash and loading panel, and loads modules by name.</summary>
public sealed class ZModuleCoordinator : ModuleCoordinator
{
    internal const string TitleMusic = "sound/title";

    /// <summary>Parent of the main panel and the splash.</summary>
    [FromTemplate] private readonly SceneObject m_Canvas = null!;

    [FromTemplate] private readonly ZContentManager m_ContentManager = null!;

    private ZModulePanel? m_MainPanel;
    private ZModuleSceneConfiguration? m_ModuleSceneConfiguration;
    private GameConfiguration? m_GameConfiguration;
    private bool _isSplashScreenShowing;
    private bool _desireValue;
    private bool _panelIsUpdating;
    /// <summary>
    /// Completed from the beginning, so that Covered has no fade to wait for before the first one
    /// starts.
    /// </summary>
    private IAsyncOperation _panelFade = Async.Completed;
    /// <summary>
    /// Set by the first reload and kept from then on: later runs of Initialize must set up the
    /// bundles that OnReload has unloaded.
    /// </summary>
    private bool _isRestart;

    public override SceneObject? modulesViewport => m_MainPanel.OrNone()?.m_ModulesViewport;

    public override bool IsSplashScreenShowing => _isSplashScreenShowing;

    /// <summary>
    /// Waits until the loading panel has fully appeared, and ends at once if it isn't wanted or
    /// doesn't exist. Both conditions are needed: in the frame after a loading event _panelFade is
    /// still the previous, finished fade, and only _panelIsUpdating shows that a new one is coming.
    /// </summary>
    public override Task Covered => Wait.While(() => _desireValue && m_MainPanel.Exists() && (_panelIsUpdating || !_panelFade.isDone));

    public override Task ModuleLoaded
    {
        // Reading the property already acts on the tips, even if nobody awaits the task. Without a
        // panel the comparison is null == true, which is false, so the wait ends.
        get
        {
            m_MainPanel.OrNone()?.m_Tips.StayAway();
            return Wait.While(() => m_MainPanel.OrNone()?.m_Tips.IsBeingRead == true);
        }
    }

    public override Task Load => OnLoad();

    public override Task Reload
    {
        // The whole teardown happens while the property is read, and the task is complete when it
        // is returned. Don't read it just to look at it.
        get
        {
            OnReload();
            return Task.CompletedTask;
        }
    }

    public override async Task<Template?> InstantiateModule(string name)
    {
        name = ResolveWithName(name);
        Log.Info($"[ZModuleCoordinator] load module {name}");
        var template = await AssetBundleLoader.LoadAssetAsync("mod", name, typeof(Template)) as Template;
        if (template != null)
            await Background.Run(template.Prepare);
        // A null template has no faults here and falls through to the exception below, so callers
        // get a usable template or an AssetBundleLoaderException.
        if (AssetBundleLoader.HasDownloads && template?.Faults is [var fault, ..])
            throw new AssetBundleLoaderException(fault); // a title without buttons couldn't be left
        return template != null && typeof(Module).IsAssignableFrom(template.RootType)
            ? template
            : throw new AssetBundleLoaderException($"The content has no module {name}"); // the loading panel would never open
    }

    public override async Task<Scene> LoadSceneForModule(string name)
    {
        // Resolved just as in InstantiateModule, so that "default" leads to the module and the
        // scene of the same name.
        name = ResolveWithName(name);
        Log.Info($"[ZModuleCoordinator] load scene {name}");
        // Without a configuration, or without an entry for the module, it gets a new scene of its
        // own.
        return m_ModuleSceneConfiguration?.TryGetSceneName(name, out string? scene) == true
            ? await GameTools.LoadScene(scene)
            : Scenes.Create($"{name} Module");
    }

    public override void OnSplashScreen() => ShowSplash().Forget();

    public override async Task ShowProgress(string descStr, IAsyncOperation op)
    {
        // Without a panel this returns at once, without waiting for the operation or reporting its
        // error.
        if (m_MainPanel.OrNone() is not { } panel)
            return;
        panel.m_Tips.Object.SetActive(false);
        panel.m_ProgressPanel.Object.SetActive(true);
        panel.m_ProgressPanel.SetDescription(descStr);
        panel.m_ProgressPanel.SetPercentage(op.progress);
        while (!op.isDone)
        {
            await Wait.NextFrame(panel.Destroyed);
            panel.m_ProgressPanel.SetPercentage(op.progress);
        }

        if (op.error is { } error)
            await MessageBox.Instance!.Show("Error", error.Message, MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning);
        panel.m_ProgressPanel.Object.SetActive(false);
        panel.m_Tips.Object.SetActive(true);
    }

    public override async Task ShowFailure(Exception error)
    {
        // Show also runs the player's remedy, so an exception from there leads to the second
        // notice too. Cancellation passes through, as when the notice is destroyed while it waits.
        // A failure of the second notice goes to the caller.
        try
        {
            await StartNotice.Show(m_Canvas, error);
        }
        catch (Exception second) when (second is not OperationCanceledException)
        {
            Log.Error(second, nameof(ZModuleCoordinator));
            AssetBundleLoader.Repair(); // the notice itself may be damaged by the same downloads
            Program.LoadStyles();
            await StartNotice.Show(m_Canvas, error);
        }
    }

    private async Task OnLoad()
    {
        ZQualitySettings.ApplyFromSettings();
        Log.Info("[ZModuleCoordinator] initialize ...");
        await Initialize();
        ModuleManager.Instance!.loadingEvent += LoadingObserver;
    }

    private async Task Initialize()
    {
        Time.Scale = 1;
        Log.Info("[ZModuleCoordinator] initialize AssetBundleLoader ...");
        if (_isRestart) // at the start the bundles are loaded already: the first scene comes from them
        {
            AssetBundleLoader.Initialize();
            Program.LoadStyles();
        }

        AudioManager.PlayMusic(Assets.Find<SoundClip>(TitleMusic)); // the music starts with the splash
        Log.Info("[ZModuleCoordinator] load atlas bundle ...");
        // Failure is only logged here and the start goes on, while a damaged scene bundle below
        // ends it.
        if (!await LoadBundle("atlas"))
            Log.Error("[ZModuleCoordinator] atlas bundle load failed");
        Log.Info("[ZModuleCoordinator] Warm up AllDataSheetReflection ...");
        await Background.Run(() => Design.AllDataSheetReflection.Descriptor);
        Log.Info("[ZModuleCoordinator] load Documents ...");
        await ZentorDocument.ReloadAsync();
        // Must follow the loading of the documents. From here on StartNotice takes its texts from
        // this source too, and no longer falls back on the package.
        Texts.Source = LocalizationManager.Get;
        Texts.Refresh(); // the first scene was created before the texts were loaded
        Log.Info("[ZModuleCoordinator] load CoreObject ...");
        if (await ResourceBundle.LoadAsync<TextAsset>("default/AllDataSheet") is { } schema)
            Log.Info(
                $"[ZModuleCoordinator] CoreObject load {(CoreObjectManager.Instance.loadBinary(schema.Bytes) ? "succeed" : "failed")}");
        Log.Info("[ZModuleCoordinator] load FogFactory ...");
        await FogFactory.ReloadAsync();
        Log.Info("[ZModuleCoordinator] load ContentManager ...");
        await m_ContentManager.LoadContent();
        Log.Info("[ZModuleCoordinator] load ModulePanel ...");
        await InitializePanel();
        Log.Info("[ZModuleCoordinator] load Configurations ...");
        m_ModuleSceneConfiguration = await ResourceBundle.LoadAsync<ZModuleSceneConfiguration>("default/ModuleSceneConfiguration");
        Log.Info("[ZModuleCoordinator] load AssetBundle for scene ...");
        if (!await LoadBundle("scene"))
            throw new AssetBundleLoaderException("The scenes cannot be loaded");
        if (ServersReady != null)
            await ServersReady();
        // Sent last, when content, panel, scene bundle and servers are ready for whoever receives
        // it.
        new ZentorSystemInitializedEvent().SendEvent();
    }

    /// <summary>False when the bundle is damaged. A bundle that the content doesn't have is no error.</summary>
    private static async Task<bool> LoadBundle(string name)
    {
        if (AssetBundleLoader.LoadAssetBundleAsync(name) is not { } info)
            return true;
        await Wait.While(() => info.State == AssetBundleLoadState.Loading);
        return info.State == AssetBundleLoadState.Loaded;
    }

    private async Task InitializePanel()
    {
        Template template = await ResourceBundle.LoadAsync<Template>("default/MainModulePanel")
            ?? throw new AssetBundleLoaderException("The content has no main panel");
        m_MainPanel = template.Instantiate<ZModulePanel>(m_Canvas);
        m_MainPanel.Object.SiblingIndex = 0; // behind the splash
    }

    private void OnReload()
    {
        _isRestart = true;
        GameData.Clear(); // once more: the old module has run on until now, and would leave its notes to the next one
        ZUtility.ResetCache();
        ZClient.Instance?.Restart();
        GameTools.Destroy(m_MainPanel?.Object);
        // An UpdatePanel that still waits for its frame finds null and stops, instead of fading a
        // destroyed panel.
        m_MainPanel = null;
        // Keeps assets that the first scene still uses. The garbage collector frees the others.
        AssetBundleLoader.UnloadAll(false);
        ModuleManager.Instance!.loadingEvent -= LoadingObserver;
        AudioManager.CleanUp();
        AudioManager.StopMusic();
        AudioManager.StopMusic(isSubChannel: true);
    }

    private string ResolveWithName(string name)
    {
        // Kept across restarts. If nothing was found, the next call looks again.
        m_GameConfiguration ??= Configuration.ResolveConfiguration<GameConfiguration>();
        return name == "default" ? m_GameConfiguration?.defaultModule ?? name : name;
    }

    /// <summary>Shows or hides the loading panel with the next frame. Of several changes within a frame only the last counts.</summary>
    private void LoadingObserver(bool nextValue)
    {
        // If true and then false arrive within a frame, one UpdatePanel runs, sees false and only
        // uncovers.
        _desireValue = nextValue;
        if (!_panelIsUpdating)
            UpdatePanel().Forget();
    }

    private async Task UpdatePanel()
    {
        _panelIsUpdating = true;
        await Wait.NextFrame(Destroyed);
        // Cleared before the check for a panel, or later events would never start another update.
        // No await follows before _panelFade is set, so Covered can't slip through between the
        // two.
        _panelIsUpdating = false;
        if (m_MainPanel.OrNone() is not { } panel)
            return;
        // Only on the way out of the title, whose view then stays on the loading panel. Uncover
        // drops it again.
        if (_desireValue && ModuleManager.Module is ZLoginModule && Scenes.FindComponent<Camera>() is { } eye)
            panel.KeepView(eye);
        _panelFade = _desireValue ? panel.m_LoadingPanel.Show() : panel.Uncover();
    }

    private async Task ShowSplash()
    {
        if (_isSplashScreenShowing || BuiltInResources.Load<Template>("CompanyShow") is not { } template)
            return;
        _isSplashScreenShowing = true;
        // The flag must also fall when the wait is cancelled because the splash was destroyed.
        // Otherwise no splash could be shown again.
        try
        {
            ZCompanyShowModule splash = template.Instantiate<ZCompanyShowModule>(m_Canvas);
            await Wait.Until(splash.IsShowFinished, splash.Destroyed);
            splash.Object.Destroy();
        }
        finally
        {
            _isSplashScreenShowing = false;
        }
    }
}
