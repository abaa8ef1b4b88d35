/*
 * Tests the geometry of the engine's space: the camera's projection and its way back, rays against
 * a box collider, pictures lifted clear of the sea, and the glare of explosions. Most cases
 * compare with numbers worked out by hand from the scene that BattleCamera sets up. Only the
 * explosions need a graphics device, and Dispose takes it away before it ends the loop.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public sealed class SpaceTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose()
    {
        Graphics.Device = null;
        _loop.Dispose();
    }

    [Fact]
    public void The_battle_camera_shows_right_as_right_and_ahead_as_up()
    {
        Camera camera = BattleCamera();
        Vector2 middle = camera.ToScreen(Vector3.Zero), right = camera.ToScreen(Vector3.UnitX), ahead = camera.ToScreen(Vector3.UnitZ);
        Assert.Equal(450, middle.X, 0.01f);
        Assert.True(right.X > middle.X + 50 && MathF.Abs(right.Y - middle.Y) < 1, $"{middle} {right}");
        Assert.True(ahead.Y > middle.Y + 50 && MathF.Abs(ahead.X - middle.X) < 1, $"{middle} {ahead}");
    }

    [Fact]
    public void A_ray_leads_back_to_the_point_that_the_camera_shows()
    {
        Camera camera = BattleCamera();
        // The picture is moved away from the screen's corner, so ToScreen and RayThrough must both
        // allow for its place. The ray is then cut at the point's own height, -3.
        camera.Place = new Area(100, 200, 600, 900);
        var point = new Vector3(2.5f, -3, 6);
        Vector3 back = camera.RayThrough(camera.ToScreen(point)).AtHeight(-3);
        Assert.True(Vector3.Distance(point, back) < 0.01f, back.ToString());
    }

    /// <summary>
    /// The last value is how far the ray falls from y = 10 to the box's top at y = 1, which is 9. A
    /// reach of 8 therefore ends at y = 2, above the box.
    /// </summary>
    [Theory]
    [InlineData(0, 10, true, 9)]
    [InlineData(0, 8, false, 0)] // ends before the box
    [InlineData(2.5f, 10, true, 9)] // the turned box is 3 to each side
    [InlineData(3.5f, 10, false, 0)]
    public void A_ray_meets_a_turned_and_stretched_box(float x, float within, bool meets, float height)
    {
        SceneObject node = SceneObject.Create("box");
        node.Transform.LocalAngles = new Vector3(0, 90, 0);
        node.Transform.LocalScale = new Vector3(1, 2, 3);
        BoxCollider box = node.Add<BoxCollider>();
        box.Size = new Vector3(2, 1, 2); // 2 x 2 x 6 in the world, its length along x

        Assert.Equal(meets, box.Meets(new Ray(new Vector3(x, 10, 0), -Vector3.UnitY), within, out Vector3 point));
        if (meets)
            Assert.Equal(10 - height, point.Y, 0.001f);
        // Only x is outside the box, so it is drawn in from 8 to the face at 3 while z = 0.5
        // stays.
        Assert.True(Vector3.Distance(new Vector3(3, 0, 0.5f), box.ClosestTo(new Vector3(8, 0, 0.5f))) < 0.001f);
    }

    [Fact]
    public void A_fire_on_the_sea_looks_the_same_and_isnt_cut_off_by_it()
    {
        const float Sea = -7, Size = 3, Depth = 0.5f;
        Camera camera = BattleCamera();
        var view = new View { Eye = camera.Transform.Position };
        var burning = new Vector3(2, Sea - 0.5f, 10);
        (Vector3 at, float size) = view.Above(Sea, burning, Size, Depth);
        Assert.Equal(Sea, at.Y - size * Depth, 0.001f);
        Assert.True(Vector2.Distance(camera.ToScreen(burning), camera.ToScreen(at)) < 0.1f);
        Assert.Equal(Size / Vector3.Distance(view.Eye, burning), size / Vector3.Distance(view.Eye, at), 0.0001f);

        // Neither of these may change: the lower edge of the first is at -1.5, well above the sea,
        // and the second is higher than the eye itself.
        Vector3 flying = burning with { Y = 0 };
        Vector3 overhead = view.Eye + new Vector3(0, 5, 10);
        foreach (Vector3 clear in (Vector3[])[flying, overhead])
            Assert.Equal((clear, Size), view.Above(Sea, clear, Size, Depth));
        Assert.Equal((burning, Size), view.Above(float.NegativeInfinity, burning, Size, Depth)); // there is no ground
    }

    [Fact]
    public void Of_explosions_in_quick_succession_only_the_first_glares()
    {
        Graphics.Device = new Paper();
        BattleCamera();
        Blasts blasts = SceneObject.Create("blasts").Add<Blasts>();
        float first = Explode();
        _loop.Step(0.1);
        Assert.True(Explode() < 0.8f * first);
        // These steps pass 1.2 s, after which a new explosion must glare as strongly as the first
        // did.
        for (int i = 0; i < 4; i++)
            _loop.Step(0.3); // until they have burnt out
        Assert.Equal(first, Explode(after: 0.2f), 0.01f);

        // Steps over the delay first and then 0.01 s more, so that the explosion is measured just
        // after it begins. The result is the length of the longest glow in the first view.
        float Explode(float after = 0)
        {
            blasts.Explode(Vector3.Zero, 1, delay: after);
            _loop.Step(after);
            _loop.Step(0.01);
            return Graphics.Views[0].Glows.Max(glow => Vector3.Distance(glow.A, glow.B));
        }
    }

    private static Camera BattleCamera()
    {
        SceneObject eye = SceneObject.Create("eye");
        eye.Transform.Position = new Vector3(0, 22, -9.5f);
        Camera camera = eye.Add<Camera>();
        camera.LookAt(new Vector3(0, 0, 1.2f));
        return camera;
    }
}
