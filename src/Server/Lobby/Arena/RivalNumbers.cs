namespace Zentor.Server.Lobby;

/// <summary>What invented rivals have in place of an account number.</summary>
internal static class RivalNumbers
{
    /// <summary>Far above all accounts.</summary>
    public const long First = 1L << 40;
}
