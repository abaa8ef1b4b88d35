namespace Zentor.Game.Platform;

/// <summary>The company's service behind a way to sign in.</summary>
public interface ISignInService
{
    /// <summary>Starts the service. False when this device doesn't have it.</summary>
    Task<bool> Start();

    /// <summary>Signs in and returns the account with the service's id. Null when the player or the service has refused.</summary>
    Task<IdentificationInfo?> SignIn();

    void SignOut();

    /// <summary>
    /// Proves to the game's servers that the signed-in account is this player's. Read for each login, so that it can be renewed. Empty: the
    /// service gives out none. Never log it.
    /// </summary>
    string Token => "";

    /// <summary>Reports that the player has opened the game, or come back to it.</summary>
    void ReportActivation() { }

    /// <summary>Lets the service report events of its own.</summary>
    void ReportEvents() { }

    /// <summary>
    /// The links that have led the player here: one that was followed before the game was installed, and one that has opened it.
    /// </summary>
    Task<string[]> GetLinks() => Task.FromResult<string[]>([]);
}
