using System.Numerics;

namespace Zentor.Game.Tests;

public sealed class GameToolsTests : IDisposable
{
    private readonly World _world = new();

    /// <summary>Has a scene of any name but "Nowhere".</summary>
    private sealed class AnyScene : IAssetBundleSimulateLoader
    {
        public object? LoadAsset(string assetBundleName, string assetName, Type type) =>
            assetBundleName == "scene" && assetName != "Nowhere" ? new Template(assetName, $"<Node name=\"root of {assetName}\" space=\"world\"/>") : null;

        public IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
            Async.FromResult(LoadAsset(assetBundleName, assetName, type));
    }

    public GameToolsTests() => AssetBundleLoader.SimulateLoader = new AnyScene();

    public void Dispose()
    {
        AssetBundleLoader.SimulateLoader = null;
        _world.Dispose();
    }

    [Fact]
    public void One_backdrop_takes_the_place_of_another()
    {
        _world.Run(GameTools.TryLoadScene("A"));
        GameTools.TrySetSceneActive("A");
        _world.Run(GameTools.TryLoadScene("B"));
        _world.Run(GameTools.TryLoadScene("B"));
        Assert.Equal(["Main", "B"], Scenes.Loaded.Select(scene => scene.Name));
        Assert.Equal("root of B", Scenes.Loaded[1].Roots.Single().Name);
        Assert.Throws<AssetBundleLoaderException>(() => _world.Run(GameTools.TryLoadScene("Nowhere")));
        _world.Run(GameTools.TryUnloadScene());
        Assert.Equal("Main", Scenes.Loaded.Single().Name);
    }

    [Fact]
    public void An_object_takes_its_parents_place()
    {
        SceneObject parent = SceneObject.CreateUi("parent"), child = SceneObject.CreateUi("child"), hidden = SceneObject.CreateUi("hidden", child);
        parent.Rect.Size = new Vector2(200, 100);
        parent.Layer = 5;
        child.Rect.AnchorMin = Vector2.Zero;
        child.Rect.AnchorMax = Vector2.One;
        child.Rect.LocalScale = new Vector3(3);
        hidden.SetActive(false);
        GameTools.LocateParent(child, parent);
        Assert.Equal((new Vector2(200, 100), Vector3.One, 5), (child.Rect.Size, child.Rect.LocalScale, hidden.Layer));
        Assert.Equal(new Area(-100, -50, 200, 100), GameTools.CalculateRelativeRect(parent.Transform, child.Transform));
        Assert.Same(hidden, GameTools.Find("/parent", "child/hidden", includeInactive: true));
        Assert.Null(GameTools.Find("/parent", "child/hidden", includeInactive: false));
    }
}
