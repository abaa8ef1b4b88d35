/*
 * Implements both the attribution and the sign-in service itself and notes the calls in _asked, so
 * that the tests can compare which calls came and in what order. The constructor sets the
 * services, keys and host values first; Begin then adds the components that use them and waits for
 * their calls. Dispose puts the static values back, since they would otherwise reach later tests.
 * SetUserID, SignIn and SignOut leave no entry.
 */
using Zentor.Game.App;
using Zentor.Game.Platform;

namespace Zentor.Game.Tests;

/// <summary>The services of other companies, as a build with contracts has them. The test is both services.</summary>
public sealed class CompanyServiceTests : IAttributionService, ISignInService, IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly ServerHostsConfiguration _hosts = Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;
    private readonly IAttributionService _before = QVAppsFlyer.Service;
    private readonly List<string> _asked = [];
    /// <summary>
    /// Makes both Start methods throw. It has to be set before Begin, which is when they are
    /// called.
    /// </summary>
    private bool _fails;

    public CompanyServiceTests()
    {
        QVAppsFlyer.Service = this;
        QVAppsFlyer.AppleAppID = "77";
        QVAppsFlyer.DeveloperKey = "key";
        QVFacebook.Service = this;
        // With live mode on and this suffix, IsTest is expected to be true; it is the True at the
        // end of the "configure" entry.
        _hosts.DDNALiveMode = true;
        _hosts.VersionSuffix = "b";
    }

    [Fact]
    public void Services_are_told_what_they_need_and_when_the_player_comes_back()
    {
        Begin();
        Assert.Equal(["configure 77 key True", "start", "App Open", "sign-in", "activation", "events", "links"], _asked);
        Assert.Equal(QVFacebook.InitStatus.Initialized, QVFacebook.Status);
        _game.Do(() => Device.TellFocus(false));
        _game.Do(() => Device.TellFocus(true));
        // Skips the seven entries compared above. Losing and regaining the focus adds one
        // activation, but no second "start" or "App Open".
        Assert.Equal(["activation"], _asked.Skip(7));
    }

    [Fact]
    public void A_service_that_fails_is_done_without()
    {
        _fails = true;
        Begin();
        QVAppsFlyer.Log("event");
        // Both starts are tried once and noted before they throw. Nothing that depends on them
        // follows: no "App Open", no "event", no activation, events or links.
        Assert.Equal(["configure 77 key True", "start", "sign-in"], _asked);
        Assert.Equal(QVFacebook.InitStatus.FailedInitialization, QVFacebook.Status);
    }

    [Fact]
    public void A_push_token_is_handed_on_once()
    {
        Begin();
        _game.Do(() => SceneObject.Create("Messages").Add<QVFirebase>());
        _game.Wait(4);
        Assert.DoesNotContain("uninstall 5", _asked);
        _game.Do(() => QVFirebase.Instance!.OnTokenReceived("5"));
        _game.Wait(7);
        // Single fails on no match as well as on two, so the wait of 7 before it also catches a
        // token that is handed on again.
        Assert.Single(_asked, "uninstall 5");
    }

    private void Begin()
    {
        _game.Do(() => SceneObject.Create("SDK").Add<QVAppsFlyer>().Object.Add<QVFacebook>());
        _game.Wait(1.5);
    }

    void IAttributionService.Configure(AttributionSettings settings) =>
        _asked.Add($"configure {settings.Application} {settings.Key} {settings.IsTest}");

    void IAttributionService.Start()
    {
        _asked.Add("start");
        if (_fails)
            throw new InvalidOperationException("no such service here");
    }

    void IAttributionService.SetUserID(string id) { }

    void IAttributionService.LogEvent(string name) => _asked.Add(name);

    void IAttributionService.SetUninstallToken(string token) => _asked.Add($"uninstall {token}");

    Task<bool> ISignInService.Start()
    {
        _asked.Add("sign-in");
        // Throws from the call itself instead of returning a failed task, so the caller meets the
        // exception before it has anything to await.
        return _fails ? throw new InvalidOperationException("no such service here") : Task.FromResult(true);
    }

    Task<IdentificationInfo?> ISignInService.SignIn() => Task.FromResult<IdentificationInfo?>(null);

    void ISignInService.SignOut() { }

    void ISignInService.ReportActivation() => _asked.Add("activation");

    void ISignInService.ReportEvents() => _asked.Add("events");

    Task<string[]> ISignInService.GetLinks()
    {
        _asked.Add("links");
        return Task.FromResult<string[]>([]);
    }

    public void Dispose()
    {
        _hosts.DDNALiveMode = false;
        _hosts.VersionSuffix = "";
        QVAppsFlyer.Service = _before;
        QVAppsFlyer.AppleAppID = "";
        QVAppsFlyer.DeveloperKey = "";
        QVFacebook.Service = null;
        _game.Dispose();
    }
}
