using System.Numerics;
using Zentor.Engine;

namespace Zentor.Play;

/// <summary>A model that turns in the hangar's light, with sparks about it.</summary>
public sealed class GalleryModel : Component, IUpdated
{
    private const int Layer = 30;

    private SceneObject? _stage;
    private ModelVisual? _visual;
    private RenderTarget? _target;

    public Model? Model { get; set; }

    public void Update()
    {
        if (_visual != null)
            _visual.Transform.LocalAngles = new Vector3(0, (float)(Time.Now * 40 % 360), 0);
    }

    protected override void OnEnabled()
    {
        _target = new RenderTarget((int)Rect.Width * 2, (int)Rect.Height * 2);
        Object.GetOrAdd<UIRawImage>().Texture = _target;
        _stage = SceneObject.Create("GalleryStage");
        _visual = SceneObject.Create("Model", _stage).Add<ModelVisual>();
        _visual.Model = Model;
        Camera camera = SceneObject.Create("Camera", _stage).Add<Camera>();
        camera.Target = _target;
        camera.Light = Light.Parse("hangar", null);
        camera.Layers = 1 << Layer;
        camera.FieldOfView = 24;
        camera.Background = [new(0, Colour.Parse("#16234A")), new(0.5f, Colour.Parse("#3A3468")), new(1, Colour.Parse("#8C4B72"))];
        camera.Transform.LocalPosition = new Vector3(0, 2.2f, -4.6f);
        camera.LookAt(Vector3.Zero);
        Particles sparks = SceneObject.Create("Sparks", _stage).Add<Particles>();
        sparks.Transform.LocalAngles = new Vector3(270, 0, 0);
        sparks.Box = new Vector3(3, 2, 0.2f);
        sparks.Speed = 0.4f;
        sparks.SizeFrom = 0.03f;
        sparks.SizeTo = 0.01f;
        sparks.ColourFrom = Colour.Parse("#FFD98A");
        sparks.ColourTo = Colour.Parse("#FF5A4F00");
        _stage.SetLayerOfAll(Layer);
    }

    protected override void OnDisabled()
    {
        _stage?.Destroy();
        _target?.Dispose();
    }
}
