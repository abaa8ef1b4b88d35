/*
 * Resolves an asset path in two steps: ResourceBundle first, then BuiltInResources with the same
 * whole path. The typed getters put their folder in front of the name and end in the internal Get.
 * GetAsync takes the same steps, but awaits the bundle.
 */
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Services;

/// <summary>
/// Loads assets by path from the bundles, or from the built-in resources when the bundles don't have them. Null when neither has.
/// </summary>
public static class ResourceTools
{
    public static string GetGuideUnitPath() => "resource/guide/";

    public static string GetAudioClipPath() => "sound/";

    public static string GetTimelineAssetPath() => "timeline/";

    public static string GetSpritePath() => "art/sprite/";

    public static GuideUnit? GetGuideUnit(string path) => Get<GuideUnit>(GetGuideUnitPath() + path);

    public static SoundClip? GetAudioClip(string path) => Get<SoundClip>(GetAudioClipPath() + path);

    public static Sprite? GetSprite(string path) => Get<Sprite>(GetSpritePath() + path);

    public static Timeline? GetTimelineAsset(string path) => Get<Timeline>(GetTimelineAssetPath() + path);

    public static T? Get<T>(string? path) where T : class => Get(typeof(T), path) as T;

    public static object? Get(string? path) => Get(typeof(object), path);

    public static async Task<T?> GetAsync<T>(string? path) where T : class
    {
        if (string.IsNullOrEmpty(path))
            return null;
        // A load that ends with an error throws here, so the built-in asset is tried only when the
        // bundle gave null.
        return await ResourceBundle.LoadAsync<T>(path) ?? BuiltInResources.Load<T>(path);
    }

    /// <summary>
    /// For example, GetSprite("ui/ok") asks for the asset "ok" of the bundle "art/sprite/ui", and
    /// if that gives null, for the built-in "art/sprite/ui/ok".
    /// </summary>
    internal static object? Get(Type type, string? path) =>
        string.IsNullOrEmpty(path) ? null : ResourceBundle.Load(path, type) ?? BuiltInResources.Load(type, path);
}
