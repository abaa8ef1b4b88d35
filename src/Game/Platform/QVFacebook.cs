using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Brings up the service behind <see cref="FacebookAuth"/>.</summary>
public sealed class QVFacebook : Component
{
    public enum InitStatus
    {
        NotInitialized = 0,
        Initialized = 1,
        FailedInitialization = 2,
    }

    /// <summary>Real accounts need a contract with the company; a deployment that has one puts its own service here. Without one nobody is offered this way.</summary>
    public static ISignInService? Service { get; set; }

    public static QVFacebook? Instance { get; private set; }

    public static InitStatus Status { get; private set; }

    protected override void OnStart()
    {
        Instance = this;
        Initialize().Forget();
    }

    private async Task Initialize()
    {
        await Wait.Seconds(1, Destroyed);
        if (Status == InitStatus.Initialized || Service == null)
            return;
        Log.Info("[Facebook] Initializing ...");
        bool done = await Service.Start();
        Status = done ? InitStatus.Initialized : InitStatus.FailedInitialization;
        if (done)
            Log.Info("[Facebook] Initialized");
        else
            Log.Error("[Facebook] Failed to initialize");
    }
}
