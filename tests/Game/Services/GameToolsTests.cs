using System.Numerics;

namespace Zentor.Game.Tests;

public sealed class GameToolsTests : IDisposable
{
    private readonly World _world = new();

    /// <summary>Has a scene of any name but "Nowhere".</summary>
    private sealed class AnyScene : IAssetBundleSimulateLoader
    {
        /// <summary>
        /// Null means that there is no such asset. The root carries the scene's name, so a test can
        /// see which scene it got.
        /// </summary>
        public object? LoadAsset(string assetBundleName, string assetName, Type type) =>
            assetBundleName == "scene" && assetName != "Nowhere"
                ? new Template(assetName, $"<Node name=\"root of {assetName}\" space=\"world\"/>") : null;

        public IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
            Async.FromResult(LoadAsset(assetBundleName, assetName, type));
    }

    /// <summary>Notes in which frame it takes a picture over.</summary>
    private sealed class Notebook : IGraphics
    {
        public List<(int Width, int Frame)> Taken { get; } = [];

        public float PixelsPerUnit => 1;

        public void Prepare(object asset)
        {
            var texture = (Texture)asset;
            texture.Handle = this;
            Taken.Add((texture.Width, Time.Frame));
        }

        public void Draw(IReadOnlyList<View> views, UiDrawing ui) { }

        public Texture Capture() => throw new NotSupportedException();
    }

    public GameToolsTests() => AssetBundleLoader.SimulateLoader = new AnyScene();

    public void Dispose()
    {
        AssetBundleLoader.SimulateLoader = null;
        Graphics.Device = null;
        _world.Dispose();
    }

    [Fact]
    public void One_backdrop_takes_the_place_of_another()
    {
        _world.Run(GameTools.TryLoadScene("A"));
        GameTools.TrySetSceneActive("A");
        // Loading B removes A, even though A is the active scene, and loading B again doesn't add
        // a second one.
        _world.Run(GameTools.TryLoadScene("B"));
        _world.Run(GameTools.TryLoadScene("B"));
        Assert.Equal(["Main", "B"], Scenes.Loaded.Select(scene => scene.Name));
        Assert.Equal("root of B", Scenes.Loaded[1].Roots.Single().Name);
        // A scene that can't be found is an error for the caller.
        Assert.Throws<AssetBundleLoaderException>(() => _world.Run(GameTools.TryLoadScene("Nowhere")));
        _world.Run(GameTools.TryUnloadScene());
        Assert.Equal("Main", Scenes.Loaded.Single().Name);
    }

    [Fact]
    public void Large_pictures_are_handed_over_in_frames_of_their_own()
    {
        var device = new Notebook();
        Graphics.Device = device;
        SceneObject root = SceneObject.CreateUi("root");
        foreach (int side in (int[])[100, 101, 1000, 1001, 102])
        {
            var picture = new Sprite("", new Texture(side, side, new byte[side * side * 4]), default, default);
            // Two images share each picture, yet it may be handed over only once.
            for (int twice = 0; twice < 2; twice++)
                SceneObject.CreateUi("image", root).Add<UIImage>().Sprite = picture;
        }

        Task done = _world.Within(() => GameTools.PreparePictures(root, includeInactive: false, CancellationToken.None));
        // Read before Run lets further frames pass, so that the expected frames count from the
        // start of the work.
        int first = Time.Frame;
        _world.Run(done);
        // The pictures of 40,000 and 40,804 bytes share a frame, while those of about 4,000,000
        // get one each. The last is small again, but has to wait for the frame after the large
        // one.
        Assert.Equal([(100, 0), (101, 0), (1000, 1), (1001, 2), (102, 3)],
            device.Taken.Select(taken => (taken.Width, taken.Frame - first)));
    }

    [Fact]
    public void An_object_takes_its_parents_place()
    {
        SceneObject parent = SceneObject.CreateUi("parent"),
            child = SceneObject.CreateUi("child"), hidden = SceneObject.CreateUi("hidden", child);
        parent.Rect.Size = new Vector2(200, 100);
        parent.Layer = 5;
        // Anchored from corner to corner, the child takes on its parent's 200 by 100. Its scale
        // goes back from 3 to 1, and the layer reaches even the hidden object below it.
        child.Rect.AnchorMin = Vector2.Zero;
        child.Rect.AnchorMax = Vector2.One;
        child.Rect.LocalScale = new Vector3(3);
        hidden.SetActive(false);
        GameTools.LocateParent(child, parent);
        Assert.Equal((new Vector2(200, 100), Vector3.One, 5), (child.Rect.Size, child.Rect.LocalScale, hidden.Layer));
        // The area is measured from the middle, so 200 by 100 begins at (-100, -50).
        Assert.Equal(new Area(-100, -50, 200, 100), GameTools.CalculateRelativeRect(parent.Transform, child.Transform));
        Assert.Same(hidden, GameTools.Find("/parent", "child/hidden", includeInactive: true));
        Assert.Null(GameTools.Find("/parent", "child/hidden", includeInactive: false));
    }
}
