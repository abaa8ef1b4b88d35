/*
 * Turns a description's tree of parts into pieces made of faces, in metres until the last step.
 * Build starts with one still piece; Add places each part in its parent's frame, and AddPart opens
 * a new piece if the part moves, then descends into used or nested parts or asks Shapes for faces.
 * Pieces and flames gather in lists passed down the recursion. Marks then cut the finished faces,
 * and Scaled turns them into battle units, from which BuiltModel measures its bounds.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Content.Models;

/// <summary>Faces of one rigid piece. A piece that moves turns about its pivot.</summary>
public sealed record Piece(List<Face> Faces, Vector3 Pivot, string? Moves);

/// <summary>
/// The bounds are computed once, on construction, so later changes to Pieces don't reach them. A
/// model with no faces outside its gear throws there, because Aggregate has no seed.
/// </summary>
public sealed record BuiltModel(
    string Name, ModelDescription Description, List<Piece> Pieces, Dictionary<string, ModelMount> Mounts, List<ModelNozzle> Flames)
{
    public int Triangles => Pieces.Sum(piece => piece.Faces.Sum(face => face.Points.Length - 2));
    public Vector3 Min { get; } = Corners(Pieces, "gear").Aggregate(Vector3.Min);
    public Vector3 Max { get; } = Corners(Pieces, "gear").Aggregate(Vector3.Max);

    /// <summary>Height of the ground below the model's origin when it stands on its wheels.</summary>
    public float Standing { get; } = Corners(Pieces, "").Min(corner => corner.Y);

    /// <summary>
    /// Moves is null for still pieces, which differs from both "gear" and "", so they count either
    /// way. Passing "" lets the gear in as well, which Standing needs to find the wheels.
    /// </summary>
    private static IEnumerable<Vector3> Corners(List<Piece> pieces, string except) =>
        pieces.Where(piece => piece.Moves != except)
            .SelectMany(piece => piece.Faces.SelectMany(face => face.Points.Select(point => point + piece.Pivot)));
}

/// <summary>Reads a description and builds its faces: parts, mirror images, painted bands, then metres into battle units.</summary>
public sealed class ModelBuilder(Library library)
{
    /// <summary>Ten metres are one battle unit.</summary>
    public const float UnitsPerMetre = 0.1f;

    private const int DeepestUse = 8;

    private int _depth;

    public BuiltModel Build(string name)
    {
        var description = library.Read<ModelDescription>(name);
        var still = new Piece([], Vector3.Zero, null);
        var pieces = new List<Piece> { still };
        var flames = new List<ModelNozzle>();
        Add(description.Parts, Matrix4x4.Identity, still, pieces, flames);

        // Must come before Scaled, as bands are given in metres; on a moving piece they count from
        // its pivot. Only hull, panel and trim faces take a band, so where two overlap the earlier
        // stays, unless its own paint is one of these.
        foreach (Row mark in description.Marks)
            foreach (Piece piece in pieces)
                Marks.Apply(piece.Faces, mark);

        var mounts = description.Mounts.ToDictionary(m => m.Key,
            m => new ModelMount(new Vector3(m.Value[0], m.Value[1], m.Value[2]) * UnitsPerMetre, m.Value.ElementAtOrDefault(3)));
        // Drops pieces without faces, such as the still piece of a model whose parts all move.
        return new BuiltModel(name, description, [.. pieces.Where(piece => piece.Faces.Count > 0).Select(Scaled)], mounts,
            [.. flames.Select(f => new ModelNozzle(f.Position * UnitsPerMetre, f.Width * UnitsPerMetre, f.Height * UnitsPerMetre))]);
    }

    private void Add(PartDescription[] parts, Matrix4x4 frame, Piece target, List<Piece> pieces, List<ModelNozzle> flames)
    {
        foreach (PartDescription part in parts)
        {
            AddPart(part, Place(part) * frame, target, pieces, flames);
            // The leftmost matrix acts first: the part is placed, then x is negated in the
            // parent's frame, so a part at x 3 gets a twin at x -3.
            if (part.Mirror)
                AddPart(part, Place(part) * Matrix4x4.CreateScale(-1, 1, 1) * frame, target, pieces, flames);
        }
    }

    private void AddPart(PartDescription part, Matrix4x4 place, Piece target, List<Piece> pieces, List<ModelNozzle> flames)
    {
        if (part.Moves != null)
        {
            // The translation passes from the matrix to the pivot, so the faces lie about the
            // point they turn on. Rotation and scale stay in the faces.
            target = new Piece([], place.Translation, part.Moves);
            pieces.Add(target);
            place.Translation = Vector3.Zero;
        }

        if (part.Use != null)
        {
            // Ends a cycle with an error instead of a stack overflow: eight nested uses pass, the
            // ninth throws.
            if (_depth == DeepestUse)
                throw new InvalidDataException($"'{part.Use}' uses itself");
            _depth++;
            // Only the parts of the used description are taken; its marks, mounts and colours have
            // no effect here.
            Add(library.Read<ModelDescription>(part.Use).Parts, place, target, pieces, flames);
            _depth--;
            return;
        }

        if (part.Parts != null)
        {
            Add(part.Parts, place, target, pieces, flames);
            return;
        }

        IEnumerable<Face> faces = part switch
        {
            { Body: { } rows } => Shapes.Body(part, rows),
            { Tower: { } rows } => Shapes.Tower(part, rows),
            { Wing: { } panels } => Shapes.Wing(part, panels),
            { Box: { } size } => Shapes.Box(part, size),
            { Nozzle: { } size } => Shapes.Nozzle(part, size),
            { Intake: { } size } => Shapes.Intake(part, size),
            _ => throw new InvalidDataException("a part needs one of body, tower, wing, box, nozzle, intake, use, parts"),
        };
        // The flame starts at 80 % of the nozzle's length towards the tail: length 2 gives z -1.6
        // before placing. Adding the pivot puts back the translation that a moving part gave up
        // above.
        if (part.Nozzle is { } n)
            flames.Add(new ModelNozzle(Vector3.Transform(new Vector3(0, 0, -n[2] * 0.8f), place) + target.Pivot,
                n[0] * part.Size, n[1] * part.Size));

        // A mirror image reverses the winding, which would turn the normals inwards. Two nested
        // mirrors cancel out, and the determinant accounts for that.
        bool reflected = place.GetDeterminant() < 0;
        foreach (Face face in faces)
        {
            Face moved = face with { Points = [.. face.Points.Select(p => Vector3.Transform(p, place))] };
            target.Faces.Add(reflected ? moved.Flipped() : moved);
        }
    }

    private static Matrix4x4 Place(PartDescription part)
    {
        const float degree = MathF.PI / 180;
        // Size, then roll, pitch, yaw and position. Pitch is negated so that a positive angle
        // lifts the nose, which points along +z.
        return Matrix4x4.CreateScale(part.Size)
            * Matrix4x4.CreateRotationZ(part.Turn[2] * degree)
            * Matrix4x4.CreateRotationX(-part.Turn[0] * degree)
            * Matrix4x4.CreateRotationY(part.Turn[1] * degree)
            * Matrix4x4.CreateTranslation(part.At[0], part.At[1], part.At[2]);
    }

    private static Piece Scaled(Piece piece) => piece with
    {
        Pivot = piece.Pivot * UnitsPerMetre,
        Faces = [.. piece.Faces.Select(face => face with { Points = [.. face.Points.Select(p => p * UnitsPerMetre)] })],
    };
}
