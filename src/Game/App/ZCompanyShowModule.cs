using Zentor.Engine;
using Zentor.Game.Windows.Login;

namespace Zentor.Game.App;

/// <summary>The splash. It stays until its timeline has run and the first module is there.</summary>
public sealed class ZCompanyShowModule : Component
{
    [FromTemplate] private readonly TimelineDirector _director = null!;

    /// <summary>Real seconds after the timeline.</summary>
    [FromTemplate] private readonly float delay = 0;

    private bool _isShowFinished;

    public bool IsShowFinished() => _isShowFinished;

    protected override void OnCreated()
    {
        _director.Stopped.Add(() => Finish().Forget(nameof(ZCompanyShowModule)));
        _director.Play();
    }

    private async Task Finish()
    {
        await Wait.RealSeconds(delay, Destroyed);
        await Wait.Until(() => ModuleManager.Module != null, Destroyed);
        if (ModuleManager.Module is ZLoginModule login)
            login.DoInit().Forget(nameof(ZLoginModule));
        _isShowFinished = true;
    }
}
