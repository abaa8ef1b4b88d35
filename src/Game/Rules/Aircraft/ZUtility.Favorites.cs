/*
 * Keeps the player's favourite aircraft as one saved text of entity numbers joined by underscores,
 * such as "12_7". The first check, addition or removal reads that text into a shared list, and
 * later ones work on the list. An addition or removal changes the list first and then writes all
 * of it back.
 */
using System.Globalization;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private static List<long>? _favoriteAircraft;

    private static List<long> Favorites => _favoriteAircraft ??= GetAircraftFavorite();

    /// <param name="objectID">Entity number of the aircraft, not its design id.</param>
    public static bool IsAircraftFavorite(long objectID) => Favorites.Contains(objectID);

    /// <summary>Entity numbers of the favourite aircraft, as saved on this device.</summary>
    public static List<long> GetAircraftFavorite()
    {
        var found = new List<long>();
        // Splitting an empty text gives one empty part, which fails to parse, so nothing saved
        // yields an empty list.
        foreach (string part in SaveManager.GetString(ZDefine.KEY_FAVORITE_AIRCRAFT, "").Split('_'))
            if (long.TryParse(part, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long id))
                found.Add(id);
        return found;
    }

    public static void AddAircraftToFavorite(long objectID)
    {
        if (Favorites.Contains(objectID))
            return;
        Favorites.Add(objectID);
        SetAircraftFavorite(Favorites);
    }

    public static void RemoveAircraftFromFavorite(long objectID)
    {
        Favorites.Remove(objectID);
        SetAircraftFavorite(Favorites);
    }

    public static void SetAircraftFavorite(List<long> objectIDs) =>
        SaveManager.SetString(ZDefine.KEY_FAVORITE_AIRCRAFT,
            string.Join('_', objectIDs.Select(id => id.ToString(CultureInfo.InvariantCulture))));
}
