using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>Changes modules and restarts the game. Requests are served one after another, in the order in which they came.</summary>
public sealed class ModuleManager : Component
{
    private readonly Queue<Func<Task>> m_LoaderQueue = [];
    private ModuleCoordinator m_Coordinator = null!;
    private Module? m_CurrentModule;
    private Scene? m_CurrentScene;
    private bool m_IsLoadProcessing;
    private bool _restartInvoking;
    private int _pendingRestarts; // restarts that were asked for while what they leave is still there
    private bool _loadingValue = true;
    private Action<bool>? _loadingEvent;

    public static ModuleManager? Instance { get; private set; }

    /// <summary>The live one.</summary>
    public static Module? Module => Instance.OrNone()?.m_CurrentModule.OrNone();

    public bool IsSplashScreenShowing => m_Coordinator.IsSplashScreenShowing;

    /// <summary>Whether the loading panel covers the module. The one that is left may raise it early.</summary>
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

    /// <summary>Tells a new listener the present value at once.</summary>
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
        if (_pendingRestarts == 0) // otherwise a step of the old game, like a tap on its title, would lead out of the new one
            ProcLoader(() => LoadModuleAsync(name, true)).Forget();
    }

    /// <summary>Back to the title screen, with everything loaded anew.</summary>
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
        m_Coordinator = Scenes.FindComponent<ModuleCoordinator>() ?? throw new InvalidOperationException("the first scene has no coordinator");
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
            catch (Exception error) when (GameLoop.IsPlaying) // otherwise the player has closed the game, which ends every wait
            {
                Log.Error(error, nameof(ModuleManager));
                await Recover(error);
            }
        }

        m_IsLoadProcessing = false;
    }

    /// <summary>Half a module is no place to stay. What waits, a restart above all, still gets its turn.</summary>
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

        Restart();
    }

    private async Task StartAsync()
    {
        Log.Info("[ModuleManager] load coordinator");
        await m_Coordinator.Load;
        _loadingEvent?.Invoke(false); // the title screen comes without a loading panel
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
        await m_Coordinator.Covered; // nobody should see the module vanish
        await UnloadAsync();
        bool saves = unloadUnusedAssets && Device.MemoryMB < m_Coordinator.m_SavingMemoryMB;
        if (saves)
            FreeUnusedAssets();
        await LoadAsync(mod);
        if (saves)
            FreeUnusedAssets(); // also what was only needed to load it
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
            m_CurrentModule = null; // also after an error: it must not be unloaded twice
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

    /// <summary>A pause that the loading panel hides.</summary>
    private static void FreeUnusedAssets() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
}
