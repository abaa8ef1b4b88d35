/*
 * Draws real frames in a window on a test display and reads their pixels back. In both tests the
 * display must be in use before the loop and the window are made; one Step then draws the frame
 * that Capture returns.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Play;

namespace Zentor.Journeys.Tests;

[Collection(nameof(InThisProcess))]
public sealed class SceneTests
{
    [Fact]
    public void The_hangar_looks_the_same_in_the_window_and_through_a_texture()
    {
        using TestDisplay display = new TestDisplay().Use();
        using var loop = new GameLoop();
        using var window = new DesktopWindow("Zentor", 225, 400);
        using var content = new LocalContent();
        SceneObject hangar = Assets.Find<Template>("views/hangar")!.Instantiate();
        window.Step(loop, 0);
        Texture direct = window.Graphics.Capture();
        // The spots are chosen for a window of 225 by 400; another size or view would move them
        // off these parts.
        Vector3 frame = At(direct, 40, 150), body = At(direct, 80, 235), wall = At(direct, 15, 155);
        Assert.True(frame.X > 150 && frame.X > frame.Z * 2, $"the door's frame is orange, not {frame}");
        Assert.True(body.Length() > wall.Length() * 3, $"the aircraft {body} is much brighter than the wall {wall}");

        var target = new RenderTarget(225, 400);
        // From here on the camera draws into the texture, and the picture below brings it to the
        // window.
        hangar.GetBelow<Camera>()!.Target = target;
        SceneObject picture = SceneObject.CreateUi("picture");
        picture.Rect.Size = Screen.Size;
        picture.Rect.Position = new Vector3(Screen.Size / 2, 0);
        picture.Add<UIRawImage>().Texture = target;
        window.Step(loop, 0);
        Texture through = window.Graphics.Capture();
        // The mean over all channels of all pixels, which a few soft edges hardly move.
        double difference = direct.Pixels!.Zip(through.Pixels!, (a, b) => Math.Abs(a - b)).Average();
        Assert.True(difference < 4, $"they differ by {difference}"); // only the window's edges are soft
    }

    [Fact]
    public void The_window_leaves_room_for_its_title_and_the_systems_panels()
    {
        using TestDisplay display = new TestDisplay().Use(); // 1700 high
        using var loop = new GameLoop();
        using var window = new DesktopWindow("Zentor");
        window.Step(loop, 0);
        // Without a given size the window chooses its own height, here 150 to 300 less than the
        // display's.
        Assert.InRange(window.Graphics.Capture().Height, 1400, 1550);
    }

    private static Vector3 At(Texture picture, int x, int y)
    {
        // Pixels lie row by row with four values each, the fourth unused here: in a picture 225
        // wide, (40, 150) begins at (150 * 225 + 40) * 4 = 135160.
        int at = (y * picture.Width + x) * 4;
        return new Vector3(picture.Pixels![at], picture.Pixels[at + 1], picture.Pixels[at + 2]);
    }
}
