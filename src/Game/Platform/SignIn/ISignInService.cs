namespace Zentor.Game.Platform;

/// <summary>What a way to sign in needs of the company behind it.</summary>
public interface ISignInService
{
    /// <summary>False when this machine has no such service.</summary>
    Task<bool> Start();

    /// <summary>The account with the service's own id for it; null when the player or the service refused.</summary>
    Task<IdentificationInfo?> SignIn();

    void SignOut();
}
