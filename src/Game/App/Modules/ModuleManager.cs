using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.App;

/// <summary>Changes modules and restarts the game. Requests run one after another, in their order.</summary>
public sealed class ModuleManager : Component
{
    private readonly Queue<Func<Task>> m_LoaderQueue = [];
    private ModuleCoordinator m_Coordinator = null!;
    private Module? m_CurrentModule;
    private Scene? m_CurrentScene;
    private bool m_IsLoadProcessing;
    private bool _restartInvoking;
    private int _pendingRestarts; // restarts that were asked for but haven't unloaded the old module yet
    private bool _loadingValue = true;
    private Action<bool>? _loadingEvent;

    public static ModuleManager? Instance { get; private set; }

    /// <summary>The current module.</summary>
    public static Module? Module => Instance.OrNone()?.m_CurrentModule.OrNone();

    public bool IsSplashScreenShowing => m_Coordinator.IsSplashScreenShowing;

    /// <summary>True until the old module is gone.</summary>
    public bool IsRestarting => _pendingRestarts > 0;

    /// <summary>True while the loading panel covers the module. The module that is being left can set it early.</summary>
    public bool Loading
    {
        get => _loadingValue;
        set
        {
            if (_loadingValue == value)
                return;
            _loadingValue = value;
            _loadingEvent?.Invoke(value);
        }
    }

    /// <summary>A new listener is called with the current value at once.</summary>
    public event Action<bool> loadingEvent
    {
        add
        {
            _loadingEvent += value;
            value(_loadingValue);
        }
        remove => _loadingEvent -= value;
    }

    public void LoadModule(string name)
    {
        if (_pendingRestarts == 0) // a request of the old game, like a tap on its title, must not change the module after the restart
            ProcLoader(() => LoadModuleAsync(name, true)).Forget();
    }

    /// <summary>Goes back to the title screen and loads everything again.</summary>
    public void Restart()
    {
        _restartInvoking = true;
        _pendingRestarts++;
        ProcLoader(RestartAsync).Forget();
    }

    public Task ShowProgress(string descStr, IAsyncOperation op) => m_Coordinator.ShowProgress(descStr, op);

    protected override void OnCreated()
    {
        Instance = this;
        m_Coordinator = Scenes.FindComponent<ModuleCoordinator>()
            ?? throw new InvalidOperationException("the first scene has no coordinator");
        Scenes.Keep(m_Coordinator.Object);
    }

    protected override void OnDestroyed() => Instance = null;

    protected override void OnStart() => Begin().Forget();

    private async Task Begin()
    {
        m_Coordinator.OnSplashScreen();
        Log.Info("[ModuleManager] wait for end of frame");
        await Wait.FrameEnd(Destroyed);
        await ProcLoader(StartAsync);
    }

    private async Task ProcLoader(Func<Task> action)
    {
        m_LoaderQueue.Enqueue(action);
        if (m_IsLoadProcessing)
            return;
        m_IsLoadProcessing = true;
        while (m_LoaderQueue.TryDequeue(out Func<Task>? next))
        {
            try
            {
                await next();
            }
            catch (Exception error) when (GameLoop.IsPlaying) // when the player closes the game, every wait ends with an exception
            {
                Log.Error(error, nameof(ModuleManager));
                await Recover(error);
            }
        }

        m_IsLoadProcessing = false;
    }

    /// <summary>Restarts after a failed change of modules. Requests that wait, above all a restart, still run.</summary>
    private async Task Recover(Exception error)
    {
        if (_restartInvoking || IsDestroyed)
            return;
        try
        {
            await m_Coordinator.ShowFailure(error);
        }
        catch (Exception second) when (GameLoop.IsPlaying)
        {
            Log.Error(second, nameof(ModuleManager));
        }

        ZUtility.RestartGame();
    }

    private async Task StartAsync()
    {
        Log.Info("[ModuleManager] load coordinator");
        await m_Coordinator.Load;
        _loadingEvent?.Invoke(false); // the title screen has no loading panel
        await LoadModuleAsync("default", false);
    }

    private async Task RestartAsync()
    {
        _restartInvoking = false;
        try
        {
            m_Coordinator.OnSplashScreen();
            await Wait.NextFrame(Destroyed);
            await UnloadAsync();
            await m_Coordinator.Reload;
        }
        finally
        {
            _pendingRestarts--;
        }

        FreeUnusedAssets();
        await StartAsync();
    }

    private async Task LoadModuleAsync(string mod, bool unloadUnusedAssets)
    {
        Loading = true;
        await m_Coordinator.Covered; // the module must not disappear while it is visible
        await UnloadAsync();
        bool saves = unloadUnusedAssets && Device.MemoryMB < m_Coordinator.m_SavingMemoryMB;
        if (saves)
            FreeUnusedAssets();
        await LoadAsync(mod);
        if (saves)
            FreeUnusedAssets(); // frees also what was needed only for loading
        Loading = false;
        if (!_restartInvoking)
            m_CurrentModule?.OnLoaded();
    }

    private async Task UnloadAsync()
    {
        if (m_CurrentModule is not { } module)
            return;
        try
        {
            if (module.Exists())
                await module.OnUnload;
        }
        finally
        {
            m_CurrentModule = null; // also after an error, so that it isn't unloaded twice
            GameTools.Destroy(module.Object);
        }

        await Wait.NextFrame(Destroyed);
        if (m_CurrentScene is { } scene)
        {
            m_CurrentScene = null;
            Scenes.SetActive(Scenes.Loaded[0]);
            Scenes.Unload(scene);
        }

        await m_Coordinator.ModuleUnloaded;
    }

    private async Task LoadAsync(string name)
    {
        if (await m_Coordinator.InstantiateModule(name) is not { } template)
            return;
        if (m_CurrentScene == null)
        {
            m_CurrentScene = await m_Coordinator.LoadSceneForModule(name);
            Scenes.SetActive(m_CurrentScene);
        }

        m_CurrentModule = template.Instantiate<Module>(m_Coordinator.modulesViewport);
        await m_CurrentModule.OnLoad;
        await m_Coordinator.ModuleLoaded;
    }

    /// <summary>Collects all garbage. The loading panel hides the pause.</summary>
    private static void FreeUnusedAssets() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
}
