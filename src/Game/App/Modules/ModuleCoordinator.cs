using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>Knows what a module's name stands for and what surrounds the modules. The first scene holds one.</summary>
public abstract class ModuleCoordinator : Component
{
    /// <summary>Machines with less memory tidy up before and after each change of modules.</summary>
    [FromTemplate(Optional = true)] public readonly int m_SavingMemoryMB = 0;

    /// <summary>
    /// What the program gets ready meanwhile: the servers of this machine. Awaited at the start and after each restart, before the
    /// first module.
    /// </summary>
    public static Func<Task>? ServersReady { get; set; }

    /// <summary>Under which modules are placed.</summary>
    public virtual SceneObject? modulesViewport => null;

    public virtual bool IsSplashScreenShowing => false;

    /// <summary>Ends when the loading panel, if it was asked for, hides the module.</summary>
    public virtual Task Covered => Task.CompletedTask;

    /// <summary>Everything that any module needs. Awaited at the start and after each restart.</summary>
    public virtual Task Load => Task.CompletedTask;

    /// <summary>Takes down what <see cref="Load"/> has built.</summary>
    public virtual Task Reload => Task.CompletedTask;

    public virtual Task ModuleLoaded => Task.CompletedTask;

    public virtual Task ModuleUnloaded => Task.CompletedTask;

    /// <summary>Null when there is no module of that name.</summary>
    public virtual Task<Template?> InstantiateModule(string name) => Task.FromResult<Template?>(null);

    public virtual void OnSplashScreen() { }

    public virtual Task<Scene> LoadSceneForModule(string name) => Task.FromResult(Scenes.Create("MOD"));

    public virtual Task ShowProgress(string descStr, IAsyncOperation op) => Task.CompletedTask;

    /// <summary>The start or a change of modules has failed: tells the player and ends when a restart may begin.</summary>
    public virtual Task ShowFailure(Exception error) => Task.CompletedTask;
}
