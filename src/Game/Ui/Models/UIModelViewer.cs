using System.Numerics;
using System.Runtime.CompilerServices;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Draws one model with its own camera into a texture for the interface. Several viewers stand far apart, so that none sees another's
/// model.
/// </summary>
public sealed class UIModelViewer : Component, IUpdateHandler
{
    private const int ModelLayer = 30;
    private const int PictureSize = 1000;

    // Weak references, so that closed windows can be collected.
    private static readonly ConditionalWeakTable<object, object> _userList = [];
    private static int _users;

    [FromTemplate] private readonly Camera _camera = null!;

    /// <summary>Degrees a frame at which it turns.</summary>
    [FromTemplate] private readonly float _rotateSpeed = 0.5f;

    /// <summary>Share of the remaining angle by which it turns back in each frame.</summary>
    [FromTemplate] private readonly float _interpolation = 0.1f;

    [FromTemplate] private readonly SceneObject _cameraRoot = null!;
    [FromTemplate] private readonly SceneObject _modelRoot = null!;

    private bool _isPerforming;
    private bool _isResumeSmoothly;
    private SceneObject? _loadedModel;

    public RenderTarget TargetTexture => _camera.Target ??= new RenderTarget(PictureSize, PictureSize);

    /// <summary>Gives each user its own place in the world, and the same one when it comes back.</summary>
    public void SetUser(object obj)
    {
        int slot = (int)_userList.GetValue(obj, _ => _users++);
        Transform.LocalPosition = new Vector3(100 * slot, 0, 0);
    }

    /// <summary>Replaces the model by that of the template.</summary>
    public void LoadModel(string path)
    {
        GameTools.Destroy(_loadedModel);
        _loadedModel = null;
        Template template = ResourceBundle.Load<Template>(path) ?? throw new AssetBundleLoaderException($"There is no model '{path}'");
        _loadedModel = template.Instantiate(_modelRoot);
        SetGameobjectLayer(_loadedModel, ModelLayer);
    }

    public void SetGameobjectLayer(SceneObject go, int layer) => go.SetLayerOfAll(layer);

    /// <summary>Lets the model turn until it is stopped.</summary>
    public void StartRotatePerformance() => _isPerforming = true;

    public void StopRotatePerformance(bool isResumeSmooothly)
    {
        _isPerforming = false;
        _isResumeSmoothly = isResumeSmooothly;
    }

    public void OnUpdateManaged()
    {
        Transform root = _cameraRoot.Transform;
        if (_isPerforming)
            root.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, _rotateSpeed * MathF.PI / 180);
        else if (root.LocalRotation != Quaternion.Identity)
            root.LocalAngles = _isResumeSmoothly ? Vector3.Mix(root.LocalAngles, Vector3.Zero, _interpolation) : Vector3.Zero;
    }

    protected override void OnCreated() => Transform.Position = new Vector3(1000);

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);

    protected override void OnDestroyed() => _camera.Target?.Dispose();
}
