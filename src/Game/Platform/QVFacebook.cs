using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Starts the service behind <see cref="FacebookAuth"/>.</summary>
public sealed class QVFacebook : Component
{
    public enum InitStatus
    {
        NotInitialized = 0,
        Initialized = 1,
        FailedInitialization = 2,
    }

    /// <summary>The sign-in service. A build that has a contract with the company sets it. Null: players aren't offered this way to sign in.</summary>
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
