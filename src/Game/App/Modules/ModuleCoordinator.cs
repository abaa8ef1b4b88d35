using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>Loads modules by name, and what all modules need. The first scene has one.</summary>
public abstract class ModuleCoordinator : Component
{
    /// <summary>On machines with less memory, unused assets are freed before and after each change of modules.</summary>
    [FromTemplate(Optional = true)] public readonly int m_SavingMemoryMB = 0;

    /// <summary>
    /// Prepares the local servers while the game loads. Set by the program. Awaited at the start and after each restart, before the first
    /// module.
    /// </summary>
    public static Func<Task>? ServersReady { get; set; }

    /// <summary>Parent of the modules.</summary>
    public virtual SceneObject? modulesViewport => null;

    public virtual bool IsSplashScreenShowing => false;

    /// <summary>Completed when the loading panel covers the module; at once when no loading panel was asked for.</summary>
    public virtual Task Covered => Task.CompletedTask;

    /// <summary>Loads everything that all modules need. Awaited at the start and after each restart.</summary>
    public virtual Task Load => Task.CompletedTask;

    /// <summary>Removes what <see cref="Load"/> has created.</summary>
    public virtual Task Reload => Task.CompletedTask;

    public virtual Task ModuleLoaded => Task.CompletedTask;

    public virtual Task ModuleUnloaded => Task.CompletedTask;

    /// <summary>Loads the template of a module. Null when there is none of that name.</summary>
    public virtual Task<Template?> InstantiateModule(string name) => Task.FromResult<Template?>(null);

    public virtual void OnSplashScreen() { }

    public virtual Task<Scene> LoadSceneForModule(string name) => Task.FromResult(Scenes.Create("MOD"));

    public virtual Task ShowProgress(string descStr, IAsyncOperation op) => Task.CompletedTask;

    /// <summary>
    /// Tells the player why the start, the login or a change of modules doesn't go on, or asks what it needs. Completed with the answer.
    /// </summary>
    public virtual Task ShowFailure(Exception error) => Task.CompletedTask;
}
