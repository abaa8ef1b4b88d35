namespace Zentor.Game.App;

/// <summary>Keeps the game from starting. The player is told what happened and what can be done about it.</summary>
/// <param name="textID">For the player.</param>
/// <param name="cause">For whoever helps them.</param>
/// <param name="remedy">Runs when the player agrees, before the next try.</param>
public sealed class StartException(long textID, string cause, Action? remedy = null) : Exception(cause)
{
    public const long FilesDamaged = 810011001;
    public const long SavedGameDamaged = 810011002;
    public const long SavedGameUnusable = 810011003;

    public long TextID { get; } = textID;

    public Action? Remedy { get; } = remedy;
}
