using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Zentor.Engine;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Driving;

/// <summary>Films a script with its sound, and a mark where the finger is. The program ffmpeg writes the file.</summary>
public sealed class MovieCamera(string file) : IDisposable
{
    private const int PicturesPerSecond = 30;
    private const double Exposure = 1.0 / PicturesPerSecond;
    private const float FingerRadius = 0.045f; // of the picture's width

    private readonly string _sound = file + ".wav";
    private readonly SoundTrack _track = new(file + ".wav", only: null);
    private readonly Stopwatch _sinceLast = Stopwatch.StartNew();
    private Process? _writer;
    private double _now;
    private double _next;

    /// <summary>Lets a frame's time pass: loading and servers look as long as they are.</summary>
    /// <returns>Whether this frame is to be drawn and taken.</returns>
    public bool IsDue(double frame)
    {
        _now += frame;
        _track.Listen(frame);
        TimeSpan ahead = TimeSpan.FromSeconds(frame) - _sinceLast.Elapsed;
        if (ahead > TimeSpan.Zero)
            Thread.Sleep(ahead);
        _sinceLast.Restart();
        if (_now < _next)
            return false;
        _next += Exposure;
        return true;
    }

    /// <param name="finger">The finger's place on the screen; null while there is none.</param>
    public void Take(Texture picture, Vector2? finger)
    {
        _writer ??= Start(picture.Width, picture.Height);
        if (finger is { } at)
            Mark(picture, at / Screen.Area.Size * new Vector2(picture.Width, picture.Height));
        _writer.StandardInput.BaseStream.Write(picture.Pixels);
    }

    public void Dispose()
    {
        if (_writer == null)
            return;
        _writer.StandardInput.Close();
        _writer.WaitForExit();
        _writer.Dispose();
        _track.Save();
        string whole = file + ".whole";
        using Process joined = Start("-i", file, "-i", _sound, "-c:v", "copy", "-c:a", "aac", "-f", "mp4", whole);
        joined.WaitForExit();
        File.Delete(_sound);
        if (joined.ExitCode != 0)
        {
            File.Delete(whole);
            throw new CommandException($"{file} has no sound");
        }

        File.Move(whole, file, overwrite: true);
    }

    private Process Start(int width, int height)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        return Start(
            "-f", "rawvideo", "-pix_fmt", "rgba", "-s", string.Create(CultureInfo.InvariantCulture, $"{width}x{height}"),
            "-r", PicturesPerSecond.ToString(CultureInfo.InvariantCulture), "-i", "-",
            "-pix_fmt", "yuv420p", "-preset", "veryfast", "-f", "mp4", file);
    }

    private static Process Start(params string[] arguments)
    {
        try
        {
            var start = new ProcessStartInfo("ffmpeg", ["-y", "-loglevel", "error", .. arguments]) { RedirectStandardInput = true };
            return Process.Start(start)!;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            throw new CommandException("a film needs the program ffmpeg");
        }
    }

    private static void Mark(Texture picture, Vector2 at)
    {
        float radius = picture.Width * FingerRadius;
        for (int y = (int)Math.Max(at.Y - radius, 0); y < Math.Min(at.Y + radius, picture.Height); y++)
            for (int x = (int)Math.Max(at.X - radius, 0); x < Math.Min(at.X + radius, picture.Width); x++)
            {
                float share = Vector2.Distance(new Vector2(x, y), at) / radius;
                if (share >= 1)
                    continue;
                float light = share > 0.8f ? 0.8f : 0.3f;
                Span<byte> pixel = picture.Pixels.AsSpan(((picture.Height - 1 - y) * picture.Width + x) * 4, 3);
                foreach (ref byte colour in pixel)
                    colour = (byte)(colour + (255 - colour) * light);
            }
    }
}
