namespace Zentor.Game.Platform;

/// <summary>
/// Replaces an outside account, to test signing in, binding and changing accounts. It proves no identity, so it must be used only with
/// local servers.
/// </summary>
public sealed class TestAccount : ISignInService
{
    /// <summary>True to let the next attempts to sign in fail.</summary>
    public bool Refuses { get; set; }

    public string UserID { get; set; } = "test-account";

    public string Token { get; set; } = "";

    public Task<bool> Start() => Task.FromResult(true);

    public Task<IdentificationInfo?> SignIn() =>
        Task.FromResult<IdentificationInfo?>(Refuses ? null : new IdentificationInfo("Test Account", UserID));

    public void SignOut() { }
}
