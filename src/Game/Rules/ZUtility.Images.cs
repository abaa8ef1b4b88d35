/*
 * Finds sprites by name, asset reference or design id and puts them on images that may be reused
 * before a load ends. The setters pass a loading task to Show, which notes it in _awaited as the
 * image's latest request and applies the sprite only if that request still stands. Cached loads
 * meet in the private GetCachedSprite, which keeps results in GameData under a lock for each key;
 * RestartGame clears GameData and so this cache too.
 */
using System.Runtime.CompilerServices;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const string IconAtlas = "atlas/Temp";

    /// <summary>What each image waits for: a cell that is used again must not get the picture of what it showed before.</summary>
    private static readonly ConditionalWeakTable<UIImage, object> _awaited = [];

    /// <summary>Loads each sprite once, and notes too that there is none.</summary>
    /// <param name="spriteName">A path, or a name in the atlas.</param>
    /// <param name="atlasName">Its path; may be empty.</param>
    public static Task<Sprite?> GetCachedSprite(string? spriteName, string? atlasName) =>
        string.IsNullOrEmpty(spriteName)
            ? Task.FromResult<Sprite?>(null)
            : GetCachedSprite(spriteName, $"Sprite Loading Flow has problem with:{spriteName}", async () => string.IsNullOrEmpty(atlasName)
                ? await ResourceBundle.LoadAsync<Sprite>(spriteName)
                : (await ResourceBundle.LoadAsync<SpriteAtlas>(atlasName))?.Find(spriteName));

    /// <inheritdoc cref="GetCachedSprite(string, string)"/>
    public static Task<Sprite?> GetCachedSprite(AssetReferenceSprite reference) =>
        GetCachedSprite(reference.AssetGUID, $"Sprite Loading Flow has problem with GUID:{reference.AssetGUID}", async () => await reference.LoadAsync());

    /// <summary>
    /// Leaves the old picture up while loading, unlike SetImageAsync, which blanks the image first.
    /// Without an image no load is started.
    /// </summary>
    public static async Task SetCachedSprite(UIImage? image, AssetReferenceSprite reference, bool setNativeSize)
    {
        if (!image.Exists())
            return;
        await Show(image, GetCachedSprite(reference));
        // The image may have gone during the await, so it is checked again; its size can follow
        // the sprite only once that is set.
        if (setNativeSize && image.Exists())
            image.SetNativeSize();
    }

    /// <summary>Past the cache, for large pictures that are seldom seen.</summary>
    public static Task SetImageAsync(UIImage image, AssetReferenceSprite reference)
    {
        image.OverrideSprite = null;
        return Show(image, Load());

        async Task<Sprite?> Load() => await reference.LoadAsync();
    }

    /// <summary>Shows the icon of an aircraft, a pilot, an item …</summary>
    public static Task SetImageAsync(UIImage image, long designID)
    {
        // Blanked at once, so that a reused cell doesn't show its last picture while loading; for
        // id 0 it stays blank.
        image.OverrideSprite = null;
        return Show(image, GetImage(designID));
    }

    /// <summary>None for 0.</summary>
    public static Task<Sprite?> GetImage(long designID) => designID == 0 ? Task.FromResult<Sprite?>(null) : GetImage(GetDesignType(designID), designID);

    /// <summary>
    /// The kind picks the content table: 20,000,005 is an Upgrade and takes its ImageAddr, while
    /// 40,000,000 is Not_Define and gives null.
    /// </summary>
    public static Task<Sprite?> GetImage(DesignType type, long designID)
    {
        ZContentCollection content = ZContentManager.Assets;
        AssetReferenceSprite? reference = type switch
        {
            DesignType.Airplane => content.GetAircraft(designID).CardImageAddr,
            DesignType.Item => content.GetItem(designID).ImageAddr,
            DesignType.Wingman => content.GetWingman(designID).CardImageAddr,
            DesignType.AirplaneSkin => content.GetAircraftSkin(designID).CardImageAddr,
            DesignType.Upgrade => content.GetUpgrade(designID).ImageAddr,
            _ => null,
        };
        return reference == null ? Task.FromResult<Sprite?>(null) : GetCachedSprite(reference);
    }

    public static void SetUnitTypeSprite(UIImage image, int index) => ShowLater(image, GetUnitTypeSpriteName(index), IconAtlas);

    public static void SetUnitTierSprite(UIImage image, int index) => ShowLater(image, GetUnitTierSpriteName(index), IconAtlas);

    public static void SetRankSprite(UIImage image, int index) => ShowLater(image, GetRankSpriteName(index), IconAtlas);

    /// <summary>
    /// The empty atlas name makes GetCachedSprite load the banner by its full path instead of
    /// searching IconAtlas.
    /// </summary>
    public static void SetSeriesBannerSprite(UIImage image, string series) => ShowLater(image, GetSeriesBannerName(series), "");

    public static string GetUnitTypeSpriteName(int index) => $"Unit_Type_{index}";

    public static string GetUnitTierSpriteName(int index) => $"Tier_{index}";

    public static string GetRankSpriteName(int index) => $"RankIcon{index}";

    public static string GetSeriesBannerName(string series) => "content/aircraftseries/series_banner_" + series;

    private static void ShowLater(UIImage image, string sprite, string atlas) => Show(image, GetCachedSprite(sprite, atlas)).Forget(sprite);

    /// <summary>Shows a sprite once it is there, unless the image waits for another one by then.</summary>
    public static async Task Show(UIImage image, Task<Sprite?> loading)
    {
        // Must come before the await: if A is requested, then B, and A arrives last, the entry
        // already holds B's task and A is dropped.
        _awaited.AddOrUpdate(image, loading);
        Sprite? sprite = await loading;
        if (image.Exists() && _awaited.TryGetValue(image, out object? awaited) && awaited == loading)
            image.OverrideSprite = sprite;
    }

    private static async Task<Sprite?> GetCachedSprite(string name, string problem, Func<Task<Sprite?>> load)
    {
        string key = "SpriteCache_" + name;
        if (GameData.HasData(key))
            return GameData.GetData<Sprite>(key, null);
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(key);
        // Whoever gets the lock loads, and stores even a null. If load throws, nothing is stored
        // and the exception goes to this caller.
        if (entry)
        {
            Sprite? sprite = await load();
            GameData.SetData(key, sprite);
            return sprite;
        }

        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(key);
        // Those who waited don't load themselves: with no entry, as after a load that threw, they
        // log the problem and return null. A later call can try again.
        if (!GameData.HasData(key))
            Log.Error(problem);
        return GameData.GetData<Sprite>(key, null);
    }
}
