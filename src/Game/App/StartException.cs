using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>An error that keeps the game from starting, with an explanation for the player and what can be done about it.</summary>
/// <param name="textID">Number of the text for the player.</param>
/// <param name="cause">Technical cause, for support.</param>
/// <param name="remedy">Called when the player agrees, before the next try.</param>
/// <param name="choices">Replaces <paramref name="remedy"/>: names that the player can choose from, and an action for each. The first is
/// the most likely, or "No".</param>
public sealed class StartException(
    long textID, string cause, Action? remedy = null, params IReadOnlyList<(string Name, Action Choose)> choices)
    : Exception(cause)
{
    public const long FilesDamaged = 810011001;
    public const long SavedGameDamaged = 810011002;
    public const long SavedGameHasCopy = 810011007;
    public const long SavedGameUnusable = 810011003;
    public const long NothingCanBeSaved = 810011006;
    public const long SavedGameOfLaterVersion = 810011008;
    public const long SavedGameWithoutSignIn = 810011009;
    public const long SavedGameGone = 810011010;
    public const long KnownToServer = 810011012;
    public const long SavedGameUnread = 810011013;

    /// <summary>Bytes that must be free to save a change of settings or account.</summary>
    private const int Room = 64 << 10;

    public long TextID { get; } = textID;

    /// <summary>
    /// Returns this text, or the one for a full disk if that is the real cause: a full disk looks like many other failures.
    /// </summary>
    public static long UnlessDiskIsFull(long textID)
    {
        string probe = Path.Combine(Device.DataFolder, "room.tmp");
        try
        {
            Directory.CreateDirectory(Device.DataFolder);
            File.WriteAllBytes(probe, new byte[Room]);
            return textID;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return NothingCanBeSaved;
        }
        finally
        {
            if (File.Exists(probe))
                File.Delete(probe);
        }
    }

    public Action? Remedy { get; } = remedy;

    public IReadOnlyList<(string Name, Action Choose)> Choices { get; } = choices;
}
