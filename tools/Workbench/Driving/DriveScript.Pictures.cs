/*
 * Takes pictures of the game's window, one at a time or as a strip of moments. Frames are normally
 * played without drawing, so each capture is preceded by a frame that is drawn. A single picture
 * is also checked for being nearly empty, which fails the step; a strip isn't, but it keeps a
 * running battle steered between its moments.
 */
using Zentor.Engine;

namespace Zentor.Workbench.Driving;

public sealed partial class DriveScript
{
    private const int Moments = 12;

    /// <summary>Real milliseconds that a battle gets to load pictures: a script runs much faster than real time.</summary>
    private const int LoadTime = 250;

    private Texture Keep(string name)
    {
        Play(draw: true);
        Texture picture = _window.Graphics.Capture();
        PngFile.Write(picture, Path.Combine(_shots, name));
        return picture;
    }

    private void Shoot(string name)
    {
        if (IsInBattle)
            Thread.Sleep(LoadTime);
        Rest(0.05);
        // Keep has written the file by now, so a picture that fails the check can still be looked
        // at.
        if (IsNearlyOneColour(Keep(name)))
            throw new CommandException("the picture is nearly one colour");
    }

    private void Film(string rest)
    {
        if (rest.Split(' ') is not [var name, var length])
            throw new CommandException("film NAME.png SECONDS");
        double seconds = Number(length);
        var strip = new FilmStrip(Moments);
        for (int moment = 0; moment < Moments; moment++)
        {
            // Starts at one frame because the drawn frame below completes the interval. With a
            // Frame of 0.25 and 12 seconds, each moment covers 1 second: three frames here and one
            // drawn.
            for (double time = Frame; time < seconds / Moments; time += Frame)
            {
                _battle.Steer(Give);
                Play();
            }

            Play(draw: true);
            strip.Add(_window.Graphics.Capture());
        }

        PngFile.Write(strip.Picture, Path.Combine(_shots, name));
    }

    /// <summary>An empty screen with a line of text on it is one too.</summary>
    private static bool IsNearlyOneColour(Texture picture)
    {
        var counts = new Dictionary<int, int>();
        byte[] pixels = picture.Pixels!;
        for (int i = 0; i < pixels.Length; i += 4)
        {
            // Keeps the upper four bits of red, green and blue and ignores alpha, so that slight
            // shading counts as the same colour: 0x80 and 0x8F fall together, 0x90 doesn't.
            int colour = pixels[i] >> 4 << 8 | pixels[i + 1] >> 4 << 4 | pixels[i + 2] >> 4;
            counts[colour] = counts.GetValueOrDefault(colour) + 1;
        }

        // Four bytes make a pixel. Of 10000 pixels, more than 9700 must share a colour.
        return counts.Values.Max() > pixels.Length / 4 * 0.97;
    }
}
