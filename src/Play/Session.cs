using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Services;

namespace Zentor.Play;

/// <summary>The running game: window, sound, servers and client. The workbench plays its scripts with it, too.</summary>
public sealed class Session : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly DesktopSound? _sound;
    private MachineServers? _servers;

    /// <exception cref="WindowException">There is no display, or it can't draw in three dimensions.</exception>
    /// <exception cref="DirectoryNotFoundException">The program has no content.</exception>
    public Session(SessionSettings settings)
    {
        if (settings.Data != null)
            Device.DataFolder = settings.Data;
        // Only this thread may open the window, which takes longest: read files and start the servers on other threads meanwhile.
        Task<Template> firstScene = Game.Program.ReadFirstScene();
        Task<Preferences> preferences = Task.Run(ReadPreferences);
        Task<MachineServers> servers = Task.Run(() => _servers = new MachineServers(settings));
        try
        {
            Window = new DesktopWindow("Zentor", settings.Width, settings.Height);
            _sound = settings.IsSilent ? null : new DesktopSound();
            SaveManager.Store = preferences.GetAwaiter().GetResult();
            if (settings.Language != null)
                SaveManager.SetString(Defines.SAVE_SELECTED_LANGUAGE, settings.Language);
            ModuleCoordinator.ServersReady = servers.GetAwaiter().GetResult().Ready;
            if (ResourceTools.Get<Sprite>("WindowIcon") is { } icon)
                Window.SetIcon(icon);
            Game.Program.LoadFirstScene(firstScene);
            Game.Program.Main();
        }
        catch
        {
            Task.WhenAny(servers).GetAwaiter().GetResult(); // they may still be on their way up
            Dispose();
            throw;
        }
    }

    public DesktopWindow Window { get; }

    /// <summary>The player's servers, for the workbench, which sends letters through them.</summary>
    public Server.LocalServers? Players => _servers?.Players;

    /// <summary>The player's choices and sign-in, from the disk.</summary>
    internal static Preferences ReadPreferences() => new(Path.Combine(Device.DataFolder, "preferences.json"));

    /// <summary>Runs frames until the player closes the window, the game quits or it is over for another reason.</summary>
    public void Run(Func<bool>? isOver = null) => Window.Run(Step, isOver);

    /// <summary>Runs one frame, for tests and tools that set the time themselves.</summary>
    public void Step(double seconds) => Window.Step(_loop, seconds);

    public void Dispose()
    {
        SaveManager.Flush();
        QVAnalytics.Flush();
        _loop.Dispose();
        _servers?.Dispose();
        AssetBundleLoader.UnloadAll(true);
        _sound?.Dispose(); // both are null when the start failed early
        Window?.Dispose();
    }
}
