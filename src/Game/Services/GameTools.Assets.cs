using Zentor.Engine;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    private static readonly List<object> _loadedConfig = [];

    /// <summary>The template of an object with a <typeparamref name="T"/>; null when there is none.</summary>
    public static async Task<Template?> LoadAsync<T>(AssetReferenceGameObject? objAddr) where T : Component =>
        objAddr != null && await objAddr.LoadAsync() is { } template && template.Has<T>() ? template : null;

    public static async Task<Sprite?> LoadSpriteAsync(string atlasName, string spriteName) =>
        (await AssetBundleLoader.LoadAssetAsync("atlas", atlasName, typeof(SpriteAtlas)) as SpriteAtlas)?.Find(spriteName);

    /// <summary>Loads the configuration with the first call and keeps it.</summary>
    public static T? GetConfiguration<T>() where T : class
    {
        if (_loadedConfig.Find(known => known is T) is T known)
            return known;
        T? loaded = Configuration.ResolveConfiguration<T>();
        if (loaded != null)
            _loadedConfig.Add(loaded);
        return loaded;
    }

    public static void SetAlpha(UIGraphic g, float alpha) => g.Colour = g.Colour.SetAlpha(alpha);
}
