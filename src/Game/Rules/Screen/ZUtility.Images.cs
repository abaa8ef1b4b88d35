using System.Runtime.CompilerServices;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const string IconAtlas = "atlas/Temp";

    private static readonly NumberTexts _unitTypes = new("Unit_Type_{0}"), _unitTiers = new("Tier_{0}"), _ranks = new("RankIcon{0}");

    private static readonly Task<Sprite?> _noSprite = Task.FromResult<Sprite?>(null);

    private static readonly Dictionary<string, LoadedSprite> _loaded = [];

    /// <summary>The task that each image waits for, so that a reused cell doesn't get the picture of its previous item.</summary>
    private static readonly ConditionalWeakTable<UIImage, object> _awaited = [];

    /// <summary>Loads a sprite once and keeps it. A missing one is remembered, too.</summary>
    /// <param name="spriteName">A path, or a name in the atlas.</param>
    /// <param name="atlasName">Path of the atlas; may be empty.</param>
    public static Task<Sprite?> GetCachedSprite(string? spriteName, string? atlasName) =>
        string.IsNullOrEmpty(spriteName) ? _noSprite : Loaded(spriteName) ?? LoadCachedSprite(spriteName, atlasName);

    /// <inheritdoc cref="GetCachedSprite(string, string)"/>
    public static Task<Sprite?> GetCachedSprite(AssetReferenceSprite reference) =>
        Loaded(reference.AssetGUID) ?? LoadCachedSprite(reference);

    public static async Task SetCachedSprite(UIImage? image, AssetReferenceSprite reference, bool setNativeSize)
    {
        if (!image.Exists())
            return;
        await Show(image, GetCachedSprite(reference));
        if (setNativeSize && image.Exists())
            image.SetNativeSize();
    }

    /// <summary>Loads a sprite without the cache, for large pictures that are seldom shown.</summary>
    public static Task SetImageAsync(UIImage image, AssetReferenceSprite reference)
    {
        image.OverrideSprite = null;
        return Show(image, Load());

        async Task<Sprite?> Load() => await reference.LoadAsync();
    }

    /// <summary>Shows the icon of an aircraft, a pilot, an item …</summary>
    public static Task SetImageAsync(UIImage image, long designID)
    {
        image.OverrideSprite = null;
        return Show(image, GetImage(designID));
    }

    /// <summary>The icon's sprite; null for 0.</summary>
    public static Task<Sprite?> GetImage(long designID) => designID == 0 ? _noSprite : GetImage(GetDesignType(designID), designID);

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
        return reference == null ? _noSprite : GetCachedSprite(reference);
    }

    public static void SetUnitTypeSprite(UIImage image, int index) => ShowLater(image, GetUnitTypeSpriteName(index), IconAtlas);

    public static void SetUnitTierSprite(UIImage image, int index) => ShowLater(image, GetUnitTierSpriteName(index), IconAtlas);

    public static void SetRankSprite(UIImage image, int index) => ShowLater(image, GetRankSpriteName(index), IconAtlas);

    public static void SetSeriesBannerSprite(UIImage image, string series) => ShowLater(image, GetSeriesBannerName(series), "");

    public static string GetUnitTypeSpriteName(int index) => _unitTypes[index];

    /// <param name="index">A tier, or its number from 1.</param>
    public static string GetUnitTierSpriteName(int index) =>
        _unitTiers[index >= (int)Design.Tier.Tier1 ? index - (int)Design.Tier.Tier1 + 1 : index];

    public static string GetRankSpriteName(int index) => _ranks[index];

    public static string GetSeriesBannerName(string series) => "content/aircraftseries/series_banner_" + series;

    private static void ShowLater(UIImage image, string sprite, string atlas) => Show(image, GetCachedSprite(sprite, atlas)).Forget(sprite);

    /// <summary>Shows a sprite when it is loaded, unless the image waits for another one by then.</summary>
    public static Task Show(UIImage image, Task<Sprite?> loading)
    {
        if (!loading.IsCompletedSuccessfully)
            return ShowLoading(image, loading);
        _awaited.Remove(image);
        if (image.Exists())
            image.OverrideSprite = loading.Result;
        return Task.CompletedTask;
    }

    private static async Task ShowLoading(UIImage image, Task<Sprite?> loading)
    {
        _awaited.AddOrUpdate(image, loading);
        Sprite? sprite = await loading;
        if (sprite != null && image is { IsRunning: true })
            await GameTools.PreparePicture(sprite.Texture, CancellationToken.None);
        if (image.Exists() && _awaited.TryGetValue(image, out object? awaited) && awaited == loading)
            image.OverrideSprite = sprite;
    }

    /// <summary>
    /// The task of a sprite that was already asked for, otherwise null. It makes no garbage, because scrolling lists call it in every
    /// frame.
    /// </summary>
    private static Task<Sprite?>? Loaded(string name)
    {
        if (!_loaded.TryGetValue(name, out LoadedSprite? loaded))
            _loaded.Add(name, loaded = new LoadedSprite(name));
        if (!GameData.HasData(loaded.Key))
            return null;
        Sprite? sprite = GameData.GetData<Sprite>(loaded.Key, null);
        return loaded.Task.Result == sprite ? loaded.Task : loaded.Task = Task.FromResult(sprite);
    }

    private static Task<Sprite?> LoadCachedSprite(string spriteName, string? atlasName) =>
        LoadCachedSprite(spriteName, $"Sprite Loading Flow has problem with:{spriteName}", async () => string.IsNullOrEmpty(atlasName)
            ? await ResourceBundle.LoadAsync<Sprite>(spriteName)
            : (await ResourceBundle.LoadAsync<SpriteAtlas>(atlasName))?.Find(spriteName));

    private static Task<Sprite?> LoadCachedSprite(AssetReferenceSprite reference) =>
        LoadCachedSprite(reference.AssetGUID, $"Sprite Loading Flow has problem with GUID:{reference.AssetGUID}",
            async () => await reference.LoadAsync());

    private static async Task<Sprite?> LoadCachedSprite(string name, string problem, Func<Task<Sprite?>> load)
    {
        string key = _loaded[name].Key;
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(key);
        if (entry)
        {
            Sprite? sprite = await load();
            GameData.SetData(key, sprite);
            return sprite;
        }

        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(key);
        if (!GameData.HasData(key))
            Log.Error(problem);
        return GameData.GetData<Sprite>(key, null);
    }

    /// <summary>A sprite in <see cref="GameData"/>, with a completed task that can be returned again and again.</summary>
    private sealed class LoadedSprite(string name)
    {
        public readonly string Key = "SpriteCache_" + name;

        public Task<Sprite?> Task { get; set; } = _noSprite;
    }
}
