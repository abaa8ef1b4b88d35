namespace Zentor.Server.Login;

/// <summary>Where clients are sent after the member login.</summary>
public sealed class LobbyAddress
{
    public string Address { get; set; } = "";
}
