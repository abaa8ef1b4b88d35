namespace Zentor.Game.Platform;

/// <summary>The company's service behind a way to sign in.</summary>
public interface ISignInService
{
    /// <summary>Starts the service. False when this device doesn't have it.</summary>
    Task<bool> Start();

    /// <summary>Signs in and returns the account with the service's id. Null when the player or the service has refused.</summary>
    Task<IdentificationInfo?> SignIn();

    void SignOut();
}
