using System.Numerics;
using Zentor.Content.Sprites;

namespace Zentor.Content.Shots;

/// <summary>A picture in the making: the nearest distance and its colour for each sample.</summary>
public sealed class Film(int width, int height)
{
    public delegate void Sample(int at, float a, float b, float c);

    public float[] Depths { get; } = Enumerable.Repeat(float.MaxValue, width * height).ToArray();

    public Vector3[] Colours { get; } = new Vector3[width * height];

    /// <summary>Calls back for each visible sample of the triangle, with the shares of its corners.</summary>
    public void Fill(Vector3 a, Vector3 b, Vector3 c, Sample sample)
    {
        float area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
        if (MathF.Abs(area) < 1e-6f)
            return;
        int left = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))),
            right = Math.Min(width - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)));
        int top = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))),
            bottom = Math.Min(height - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)));
        for (int y = top; y <= bottom; y++)
        {
            for (int x = left; x <= right; x++)
            {
                float px = x + 0.5f, py = y + 0.5f;
                float shareA = ((b.X - px) * (c.Y - py) - (c.X - px) * (b.Y - py)) / area;
                float shareB = ((c.X - px) * (a.Y - py) - (a.X - px) * (c.Y - py)) / area;
                float shareC = 1 - shareA - shareB;
                if (shareA < 0 || shareB < 0 || shareC < 0)
                    continue;
                float depth = shareA * a.Z + shareB * b.Z + shareC * c.Z;
                int at = y * width + x;
                if (depth >= Depths[at])
                    continue;
                Depths[at] = depth;
                sample(at, shareA, shareB, shareC);
            }
        }
    }

    /// <summary>Joins squares of samples to pixels.</summary>
    /// <param name="colour">Turns what <see cref="Colours"/> holds for a sample into its colour.</param>
    public Picture Develop(int samples, Func<Vector3, Vector3> colour)
    {
        var picture = new Picture(width / samples, height / samples);
        for (int y = 0; y < picture.Height; y++)
        {
            for (int x = 0; x < picture.Width; x++)
            {
                Vector3 sum = Vector3.Zero;
                int covered = 0;
                for (int i = 0; i < samples * samples; i++)
                {
                    int at = (y * samples + i / samples) * width + x * samples + i % samples;
                    if (Depths[at] == float.MaxValue)
                        continue;
                    sum += colour(Colours[at]);
                    covered++;
                }

                Span<byte> pixel = picture.Row(y).Slice(x * 4, 4);
                for (int channel = 0; channel < 3; channel++)
                    pixel[channel] = (byte)(sum[channel] / (samples * samples) * 255 + 0.5f);
                pixel[3] = (byte)(covered * 255 / (samples * samples));
            }
        }

        return picture;
    }
}
