using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>Keeps the game from starting. The player is told what happened and what can be done about it.</summary>
/// <param name="textID">For the player.</param>
/// <param name="cause">For whoever helps them.</param>
/// <param name="remedy">Runs when the player agrees, before the next try.</param>
/// <param name="choices">In place of the one remedy: what the player may choose from, and what each does. The first is the likeliest.</param>
public sealed class StartException(long textID, string cause, Action? remedy = null, params IReadOnlyList<(string Name, Action Choose)> choices) : Exception(cause)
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

    /// <summary>Bytes that a change of settings or account may need.</summary>
    private const int Room = 64 << 10;

    public long TextID { get; } = textID;

    /// <summary>A full disk looks like many other failures. The player is told of it instead of the text when it is the cause.</summary>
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
