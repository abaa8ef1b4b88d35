using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>The only outside account that a desktop build can offer. <see cref="QVFacebook"/> starts its service.</summary>
public sealed class FacebookAuth() : SocialAuth(AuthType.Facebook, "FB", QVFacebook.Service)
{
    /// <summary>Real seconds to wait for the service.</summary>
    private const float Patience = 10;

    public override bool IsAvailable() => QVFacebook.Service != null && StoreFlavour.Get() != StoreFlavour.Huawei;

    protected override async Task<bool> Start(Component host)
    {
        double end = Time.RealNow + Patience;
        await Wait.Until(() => QVFacebook.Status != QVFacebook.InitStatus.NotInitialized || Time.RealNow >= end, host.Destroyed);
        bool ready = QVFacebook.Status == QVFacebook.InitStatus.Initialized;
        Log.Info($"FacebookAuth.CoWaitForFacebookInit(): {(ready ? "Facebook Init succeed."
            : QVFacebook.Status == QVFacebook.InitStatus.NotInitialized ? "Timeout on waiting for Facebook init."
            : "Facebook Init failed.")}");
        return ready;
    }
}
