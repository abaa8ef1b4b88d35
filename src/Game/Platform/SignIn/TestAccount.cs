namespace Zentor.Game.Platform;

/// <summary>
/// Stands in for an outside account, so that signing in, binding and switching can be tried on one machine. Nothing is
/// proven by it: it is good only against servers on this machine.
/// </summary>
public sealed class TestAccount : ISignInService
{
    /// <summary>What the next try to sign in ends with.</summary>
    public bool Refuses { get; set; }

    public string UserID { get; set; } = "test-account";

    public Task<bool> Start() => Task.FromResult(true);

    public Task<IdentificationInfo?> SignIn() => Task.FromResult<IdentificationInfo?>(Refuses ? null : new IdentificationInfo("Test Account", UserID));

    public void SignOut() { }
}
