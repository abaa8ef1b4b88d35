/*
 * Plays the same short shake three times on one camera and checks that none is cut short by what
 * an earlier one left behind.
 */
using System.Numerics;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class ShakeTests
{
    [Fact]
    public void Each_of_many_hits_shakes_the_picture_as_long()
    {
        using var world = new World();
        ZCameraVibrateBehaviour shaking = world.Services.Add<ZCameraVibrateBehaviour>();
        Transform camera = SceneObject.Create("camera").Transform;
        shaking.Target = camera;
        for (int hit = 0; hit < 3; hit++)
        {
            shaking.Shake(1, 0.1f);
            shaking.Evaluate(0.04f);
            // Two steps make 0.08 of the 0.1, so the camera is still displaced; the third reaches
            // 0.12 and must put it back at exactly zero.
            shaking.Evaluate(0.04f);
            Assert.NotEqual(Vector3.Zero, camera.LocalPosition);
            shaking.Evaluate(0.04f);
            Assert.Equal(Vector3.Zero, camera.LocalPosition);
        }
    }
}
