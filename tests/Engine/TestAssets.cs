/*
 * Stands in for the engine's asset source during a test: it puts itself into Assets.Source when
 * made, answers Find from a dictionary, and puts the former source back on Dispose.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

/// <summary>Assets made by the test itself, by type and path.</summary>
internal sealed class TestAssets : IAssetSource, IDisposable
{
    private readonly Dictionary<(Type, string), object> _assets = [];
    /// <summary>
    /// Field initialisers run before the constructor's body, so this still reads the former source.
    /// </summary>
    private readonly IAssetSource? _before = Assets.Source;

    public TestAssets() => Assets.Source = this;

    public TestAssets Add<T>(string path, T asset) where T : class
    {
        // The key is the T of the call, not the asset's runtime type. Adding to the same path
        // again replaces the asset.
        _assets[(typeof(T), path)] = asset;
        return this;
    }

    public Template Template(string path, string xml)
    {
        var template = new Template(path, xml);
        Add(path, template);
        return template;
    }

    public Sprite Sprite(string path, float width, float height, Vector4 border = default)
    {
        var sprite = new Sprite(path, new Texture((int)width, (int)height, null),
            new Area(0, 0, width, height), new Vector2(width, height), border);
        Add(path, sprite);
        return sprite;
    }

    public object? Find(Type type, string path) => _assets.GetValueOrDefault((type, path));

    public void Dispose() => Assets.Source = _before;
}
