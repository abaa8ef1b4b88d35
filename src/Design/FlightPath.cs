using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zentor.Design;

/// <summary>
/// A flight as a designer draws it, turned into the frames of a timeline. Points lie on the battle's plane as the player sees
/// it, for a unit that enters facing down; the flight starts where the unit stands, whatever the first point is.
/// </summary>
internal sealed class FlightPath
{
    private const int FramesPerSecond = 32;
    private const int StepsPerSpan = 32;
    private const double Unit = 65536; // positions and angles are raw 16.16 numbers
    private const double Braking = 1.5; // distance in which a unit slows down before a stop and picks up speed after it

    private static readonly JsonSerializerOptions _options = new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>Units of the plane in a second.</summary>
    public required double Speed { get; init; }

    /// <summary>Each [x, y], or [x, y, seconds] to stop there.</summary>
    public required double[][] Points { get; init; }

    /// <summary>Whether the nose follows the path. Without it the unit slides.</summary>
    public bool Turn { get; init; } = true;

    /// <summary>Id of a second timeline that flies the same path with left and right exchanged, or 0.</summary>
    public long Mirror { get; init; }

    public static FlightPath Read(JsonElement row)
    {
        FlightPath path = row.Deserialize<FlightPath>(_options) ?? throw new JsonException("the path is empty");
        return path.Speed > 0 && path.Points.Length > 1 && path.Points.All(point => point.Length is 2 or 3)
            ? path
            : throw new JsonException("a path needs a speed above 0 and two or more points of two or three numbers");
    }

    public Timeline ToTimeline(bool mirrored)
    {
        (List<(double X, double Y)> line, List<int> corners) = Curve();
        var far = new double[line.Count];
        for (int i = 1; i < line.Count; i++)
            far[i] = far[i - 1] + Math.Sqrt(Square(line[i].X - line[i - 1].X) + Square(line[i].Y - line[i - 1].Y));

        (double At, double Seconds)[] stops = [.. Points.Index().Where(point => point.Item.Length == 3)
            .Select(point => (far[corners[point.Index]], point.Item[2]))];
        var timeline = new Timeline();
        double side = mirrored ? -1 : 1;
        double heading = 0;
        int nextStop = 0;
        int span = 0;
        for (double at = 0; at <= far[^1];)
        {
            while (span < line.Count - 2 && far[span + 1] <= at)
                span++;
            double share = far[span + 1] > far[span] ? (at - far[span]) / (far[span + 1] - far[span]) : 0;
            double dx = line[span + 1].X - line[span].X, dy = line[span + 1].Y - line[span].Y;
            if (Turn)
                heading = Follow(heading, Angle(side * dx, dy));

            var frame = new TimelineFrame
            {
                // The unit faces down: its own right and ahead are the player's left and down.
                Position = new FVector2
                {
                    X = Raw(side * (line[0].X - line[span].X - (dx * share))), Y = Raw(line[0].Y - line[span].Y - (dy * share)),
                },
                Rotation = Raw(heading),
            };
            timeline.Frames.Add(frame);

            if (nextStop < stops.Length && at >= stops[nextStop].At)
            {
                for (int rest = (int)(stops[nextStop].Seconds * FramesPerSecond); rest > 0; rest--)
                    timeline.Frames.Add(frame);
                nextStop++;
            }

            double toStop = stops.Length == 0 ? Braking : stops.Min(stop => Math.Abs(stop.At - at));
            double pace = Math.Sqrt(Math.Clamp(toStop / Braking, 0.02, 1));
            double next = at + (Speed * pace / FramesPerSecond);
            bool reachesStop = nextStop < stops.Length && next > stops[nextStop].At;
            at = reachesStop ? stops[nextStop].At : next;
        }

        return timeline;
    }

    /// <summary>A smooth line through all points, and where on it each point lies.</summary>
    private (List<(double X, double Y)> Line, List<int> Corners) Curve()
    {
        var line = new List<(double X, double Y)>();
        var corners = new List<int>();
        for (int i = 0; i + 1 < Points.Length; i++)
        {
            corners.Add(line.Count);
            double[] before = Points[Math.Max(i - 1, 0)], from = Points[i],
                to = Points[i + 1], after = Points[Math.Min(i + 2, Points.Length - 1)];
            for (int step = 0; step < StepsPerSpan; step++)
            {
                double t = (double)step / StepsPerSpan;
                line.Add((Between(before[0], from[0], to[0], after[0], t), Between(before[1], from[1], to[1], after[1], t)));
            }
        }

        corners.Add(line.Count);
        line.Add((Points[^1][0], Points[^1][1]));
        return (line, corners);
    }

    private static double Between(double before, double from, double to, double after, double t) =>
        0.5 * ((2 * from) + ((to - before) * t) + (((2 * before) - (5 * from) + (4 * to) - after) * t * t)
            + (((3 * from) - before - (3 * to) + after) * t * t * t));

    /// <summary>The angle nearest to the one before, so that a loop turns on instead of jumping back.</summary>
    private static double Follow(double before, double angle) => angle + (Math.Round((before - angle) / Math.Tau) * Math.Tau);

    /// <summary>
    /// Counter-clockwise angle from "down" to a direction. Only the four operations, which every machine rounds alike: the
    /// frames end up in battles that must repeat exactly.
    /// </summary>
    private static double Angle(double x, double y)
    {
        double across = x, along = -y;
        if (across == 0 && along == 0)
            return 0;
        bool steep = Math.Abs(across) > Math.Abs(along);
        double tangent = steep ? along / across : across / along;
        double half = tangent / (1 + Math.Sqrt(1 + (tangent * tangent))); // halving twice makes the series short
        double quarter = half / (1 + Math.Sqrt(1 + (half * half)));
        double square = quarter * quarter;
        double arc = 4 * quarter
            * (1 - (square * ((1.0 / 3) - (square * ((1.0 / 5) - (square * ((1.0 / 7) - (square * ((1.0 / 9) - (square / 11))))))))));
        return steep ? (across > 0 ? Math.PI / 2 : -Math.PI / 2) - arc
            : along > 0 ? arc
            : arc + (across >= 0 ? Math.PI : -Math.PI);
    }

    private static double Square(double value) => value * value;

    private static long Raw(double value) => (long)Math.Round(value * Unit, MidpointRounding.AwayFromZero);
}
