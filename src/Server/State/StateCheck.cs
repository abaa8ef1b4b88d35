using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>Looks through the file before anybody plays on it.</summary>
internal static class StateCheck
{
    /// <exception cref="InvalidDataException">Something in it can't be read.</exception>
    public static void Pages(StateFile file)
    {
        if (file.Value("PRAGMA quick_check(1)") is string finding and not "ok")
            throw new InvalidDataException(finding);
    }

    /// <summary>Whole pages of zeros within a long value pass for good ones, so each object is read once.</summary>
    /// <exception cref="InvalidDataException">Something in it can't be read.</exception>
    public static void Objects(StateFile file)
    {
        CoreObjectManager store = Players.NewStore();
        try
        {
            foreach (byte[] data in file.Query("SELECT Data FROM Objects", row => row.GetFieldValue<byte[]>(0)))
                MultiCoreObjectSync.Deserialize(new WireReader(store, data));
        }
        catch (Exception error) when (error is not Microsoft.Data.Sqlite.SqliteException)
        {
            throw new InvalidDataException(error.Message, error);
        }
    }

    /// <summary>Notes which fields this program writes. False when the file has others: a later program wrote it, and they would be lost.</summary>
    public static bool KnowsFields(StateFile file)
    {
        HashSet<(string, string)> present = [.. file.Query("SELECT Category, Name FROM Fields", row => (row.GetString(0), row.GetString(1)))];
        (string, string)[] known = [.. Players.NewStore().Schemas.SelectMany(schema => schema.ElementsDesc.Keys.Select(name => (schema.Category, name)))];
        if (present.Except(known).Any())
            return false;
        foreach ((string category, string name) in known.Except(present))
            file.Execute("INSERT INTO Fields VALUES($0, $1)", category, name);
        return true;
    }
}
