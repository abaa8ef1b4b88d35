using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Adds a stage's environment to the battle's scene, and the battle's interface to the module that shows it.</summary>
public sealed class ZGameEnvironmentDeployer : Component
{
    [FromTemplate(Optional = true)]
    public ZCameraVibrateBehaviour? VibrateBehaviour { get; set; }

    [FromTemplate]
    public ZCameraBehaviour CameraBehaviour { get; set; } = null!;

    [FromTemplate]
    public SceneObject CloudNode { get; set; } = null!;

    [FromTemplate]
    public SceneObject CameraNode { get; set; } = null!;

    [FromTemplate]
    public SceneObject Root2D { get; set; } = null!;

    public async Task AssignAsync(ZWorldBehaviour world, string path)
    {
        Template template = await ResourceBundle.LoadAsync<Template>(path)
            ?? throw new ArgumentException($"there is no environment '{path}'");
        // Inactive, because only copies of its parts are used.
        SceneObject environment = template.InstantiateAsleep(Object);
        Assign(world, environment.Get<ZGameEnvironment>() ?? throw new ArgumentException($"'{path}' is no environment"));
    }

    public void Assign(ZWorldBehaviour world, ZGameEnvironment environment)
    {
        if (environment.Cloud is { } cloud)
        {
            world.CloudBehaviour = cloud.Copy(CloudNode);
            ZWorldAssetManagement.Prepare(cloud.Object);
        }

        Engine.Camera camera = environment.Camera.Copy(CameraNode);
        CameraBehaviour.FieldCamera = camera;
        CameraBehaviour.BlurEffect = camera.Get<RadialBlur>();
        if (VibrateBehaviour != null)
            VibrateBehaviour.Target = camera.Transform;
    }

    /// <summary>Moves the battle's interface under the node that shows it.</summary>
    public void Locate2D(SceneObject parent) => GameTools.LocateParent(Root2D, parent);
}
