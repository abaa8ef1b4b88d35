using Microsoft.Data.Sqlite;
using Zentor.Core;

namespace Zentor.Server.State;

/// <summary>
/// Moves the players of a damaged file into a new one, if all essential tables are whole. Often only unimportant data are
/// damaged, such as old arena flights, and the copy of an earlier day would cost the player more.
/// </summary>
internal static class Salvage
{
    /// <summary>True when the file can be opened again. The damaged one is kept.</summary>
    /// <param name="aside">New name of the damaged file.</param>
    public static bool Try(string path, string aside)
    {
        string part = path + ".part";
        if (new FileInfo(path) is not { Exists: true, Length: > 0 })
            return false; // a look into an empty one would delete the changes beside it
        try
        {
            File.Delete(part);
            if (!TryCopy(path, part) || File.Exists(path + StateFolder.Changes)) // which would be written into the new one
                return false;
            File.Copy(path, aside);
            StateFolder.Replace(path, part);
            Log.Error($"{path} was damaged and has been written anew. What was there is kept as {aside}");
            return true;
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return false;
        }
        finally
        {
            File.Delete(part);
        }
    }

    private static bool TryCopy(string path, string part)
    {
        using (var damaged = new StateFile(path, SqliteOpenMode.ReadWrite))
            if (damaged.Version != StateFile.LatestVersion
                || StateCheck.Essential.Any(table => damaged.Value($"PRAGMA quick_check({table})") is not "ok"))
            {
                return false;
            }

        StateFolder.CreateForOwner(part);
        using var made = new StateFile(part, SqliteOpenMode.ReadWriteCreate);
        made.Prepare();
        made.Execute("ATTACH $0 AS damaged", path);
        foreach (string table in made.Query("SELECT name FROM main.sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite%'",
            row => row.GetString(0)))
        {
            try
            {
                made.Execute($"INSERT INTO main.{table} SELECT * FROM damaged.{table}");
            }
            catch (SqliteException) when (!StateCheck.Essential.Contains(table))
            {
                // The table stays empty: a failed INSERT adds no rows, and this one isn't essential.
            }
        }

        made.Execute("DETACH damaged");
        StateCheck.Run(made);
        return made.HasPlayers;
    }
}
