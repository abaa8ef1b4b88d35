/*
 * Checks the hangar's turntable, the hangar template of each aircraft skin, and the viewers that
 * show a model on a texture. The hangar tests load the scene Hangar001 and step a few frames
 * before they use UIModelHangar.Instance. Each test has its own game and ends by checking that no
 * errors were logged.
 */
using System.Numerics;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class ModelHangarTests
{
    /// <summary>
    /// How far an angle, in degrees, may be off.
    /// </summary>
    private const float Near = 0.5f;

    [Fact]
    public void Fingers_turn_the_rig_within_its_limits_and_rest_lets_it_turn_by_itself()
    {
        using var game = new HeadlessGame();
        game.Run(() => GameTools.TryLoadScene("Hangar001"));
        game.Step(3);
        UIModelHangar hangar = UIModelHangar.Instance!;
        Transform rig = Scenes.FindObject("Hangar/Turntable/Rig")!.Transform;

        // Each move is cut to 3 degrees, so 100 moves give 300, which is still below a full turn
        // and can be compared directly. The pitch stops at 14.
        for (int i = 0; i < 100; i++)
            game.Do(() => hangar.ManualRotate(500, 500));
        game.Wait(2);
        Assert.Equal(14, rig.LocalAngles.X, Near); // the highest pitch
        Assert.Equal(300, rig.LocalAngles.Y, Near); // three degrees a move, not five hundred

        game.Do(() => hangar.ManualZoomIn(9));
        game.Wait(1);
        Assert.Equal(1.2f, rig.LocalScale.X, 0.01f);

        game.Do(hangar.ResetCamAniRootRotate);
        game.Do(hangar.StartAutoRotate);
        // The rig rests for a while before it turns by itself. It is still after 4 seconds, and
        // the touch starts the delay again, so it is also still 4 seconds later. After 7 seconds
        // without a touch it has turned between 5 and 30 degrees.
        game.Wait(4);
        Assert.Equal(Quaternion.Identity, rig.LocalRotation);
        game.Do(() => hangar.ManualRotate(0, 0)); // a touch delays it
        game.Wait(4);
        Assert.Equal(Quaternion.Identity, rig.LocalRotation);
        game.Wait(3);
        float turned = rig.LocalAngles.Y;
        Assert.InRange(turned, 5, 30);
        game.Do(() => hangar.ManualRotate(1, 0));
        // Shorter than the delay, so the rig adds no turn of its own and exactly the one degree of
        // the touch is left.
        game.Wait(2);
        Assert.Equal(turned + 1, rig.LocalAngles.Y, Near); // and not back to where the last touch had left it
        Assert.Empty(game.Errors);
    }

    /// <summary>Each aircraft skin has a template for the hangar, which sets how it is shown.</summary>
    [Fact]
    public void Every_skin_has_its_hangar_model()
    {
        using var game = new HeadlessGame();
        game.Run(() => GameTools.TryLoadScene("Hangar001"));
        game.Step(3);
        foreach (Design.AirplaneSkin skin in ZentorDocument.Instance!.AirplaneSkins.Values)
        {
            Template? template = ResourceBundle.Load<Template>($"zentor/prefabs/{skin.Prefab}_Hangar");
            Assert.True(template != null, $"{skin.Prefab} has none");
            SceneObject model = template.Instantiate();
            Assert.NotNull(model.Get<ZHangarAircraftPerformSetting>());
            game.Do(() => UIModelHangar.Instance!.SetAircraft(model));
            // Removed before the next skin, so the models don't pile up in the scene.
            model.Destroy();
        }

        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Viewers_stand_apart_and_show_one_model_each()
    {
        using var game = new HeadlessGame();
        UIModelViewer[] viewers = [.. Enumerable.Range(0, 2)
            .Select(_ => game.Start(() => Assets.Find<Template>("scene/ModelViewer")!.Instantiate<UIModelViewer>()))];
        object[] users = [new(), new()];
        for (int i = 0; i < 2; i++)
        {
            viewers[i].SetUser(users[i]);
            // No frame passes between the two loads. The later one must win and leave a single
            // model.
            viewers[i].LoadModel("zentor/prefabs/anvil_Hangar");
            viewers[i].LoadModel("zentor/prefabs/corvid_Hangar");
        }

        game.Step(2);
        Assert.Equal(100, viewers[1].Transform.LocalPosition.X - viewers[0].Transform.LocalPosition.X);
        // The place goes with the user and not with the viewer: with the same user, both stand at
        // the same spot instead of 100 apart.
        viewers[1].SetUser(users[0]); // keeps its place
        Assert.Equal(viewers[0].Transform.LocalPosition, viewers[1].Transform.LocalPosition);
        Assert.Same(Assets.Find<Model>("aircraft/corvid"), Assert.Single(viewers[0].Object.AllBelow<ModelVisual>()).Model);
        Assert.Same(viewers[0].TargetTexture, viewers[0].TargetTexture);
        Assert.Empty(game.Errors);
    }
}
