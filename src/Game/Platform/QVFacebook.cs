/*
 * Starts the sign-in service one second after the component starts and records the outcome in the
 * static Status, which FacebookAuth watches while it waits. Service must be set before that second
 * is over, or Status stays NotInitialized. After a successful start it reports an activation, and
 * another whenever the game regains focus.
 */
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

    /// <summary>
    /// The sign-in service. A build that has a contract with the company sets it. Null: players aren't offered this way to sign in.
    /// </summary>
    public static ISignInService? Service { get; set; }

    public static QVFacebook? Instance { get; private set; }

    public static InitStatus Status { get; private set; }

    protected override void OnStart()
    {
        Instance = this;
        Initialize().Forget();
        Device.FocusChanged += OnFocusChanged;
    }

    protected override void OnDestroyed()
    {
        // The handler is static, so one left behind would report each return to the game twice
        // after the next start.
        Device.FocusChanged -= OnFocusChanged;
        // Status outlives the component; left at Initialized, it would make the next Initialize
        // return early.
        Status = InitStatus.NotInitialized;
    }

    private async Task Initialize()
    {
        await Wait.Seconds(1, Destroyed);
        if (Status == InitStatus.Initialized || Service is not { } service)
            return;
        Log.Info("[Facebook] Initializing ...");
        if (!await Begin(service))
        {
            // Unlike NotInitialized, this ends the wait in FacebookAuth at once instead of after
            // its ten seconds.
            Status = InitStatus.FailedInitialization;
            Log.Error("[Facebook] Failed to initialize");
            return;
        }

        Log.Info("[Facebook] Initialized");
        Status = InitStatus.Initialized;
        service.ReportActivation();
        service.ReportEvents();
        foreach (string link in await service.GetLinks())
            Log.Info($"[Facebook] The player has come through {link}");
    }

    private static async Task<bool> Begin(ISignInService service)
    {
        try
        {
            return await service.Start();
        }
        catch (Exception error)
        {
            Log.Error(error, nameof(QVFacebook));
            return false;
        }
    }

    private static void OnFocusChanged(bool focused)
    {
        if (focused && Status == InitStatus.Initialized)
            Service?.ReportActivation();
    }
}
