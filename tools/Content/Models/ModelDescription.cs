namespace Zentor.Content.Models;

/// <summary>An aircraft, ship, turret, weapon or prop as a person writes it. Metres; x right, y up, z towards the nose.</summary>
public sealed record ModelDescription
{
    public string Name { get; init; } = "";
    public string Role { get; init; } = "";

    /// <summary>Name of a palette in palettes.json.</summary>
    public string Palette { get; init; } = "player";

    /// <summary>Colours that differ from the palette, by paint role.</summary>
    public Dictionary<string, string> Colours { get; init; } = [];

    /// <summary>Other liveries, each with the colours that differ.</summary>
    public Dictionary<string, Dictionary<string, string>> Skins { get; init; } = [];

    public PartDescription[] Parts { get; init; } = [];

    /// <summary>Painted bands: z from, z to, |x| from, |x| to, slant in degrees, paint role.</summary>
    public Row[] Marks { get; init; } = [];

    /// <summary>Named points: x, y, z and optionally a heading in degrees.</summary>
    public Dictionary<string, float[]> Mounts { get; init; } = [];
}

/// <summary>One part of a model. Exactly one of the first eight fields is set and gives its shape.</summary>
public sealed record PartDescription
{
    public Row[]? Body { get; init; }      // sections from nose to tail: z, width, top, bottom, paint
    public Row[]? Tower { get; init; }     // sections from bottom to top: y, width, length, shift of z, paint
    public Row[]? Wing { get; init; }      // panels from root to tip: span, chord, sweep, dihedral, paint
    public float[]? Box { get; init; }     // width, height, length
    public float[]? Nozzle { get; init; }  // width, height, length
    public float[]? Intake { get; init; }  // width, height, length
    public string? Use { get; init; }      // another description
    public PartDescription[]? Parts { get; init; } // parts that are placed together

    public float[] At { get; init; } = [0, 0, 0];
    public float[] Turn { get; init; } = [0, 0, 0]; // pitch, yaw, roll in degrees
    public float Size { get; init; } = 1;
    public bool Mirror { get; init; }
    public string[] Paint { get; init; } = [];

    public string? Shape { get; init; }    // cross-section of a body or tower
    public bool Hollow { get; init; }      // the last section joins the first: rings and ducts
    public float Chord { get; init; }      // wing: depth at the root
    public float Thick { get; init; } = 0.06f; // wing: thickness as a share of the chord
    public float[] Edges { get; init; } = [0.1f, 0.74f]; // wing: where leading strip ends and flap begins
    public float Taper { get; init; } = 1; // box: size of its top
    public float Rake { get; init; }       // intake: lean of its mouth in degrees
    // A mesh of its own: "aim" and "spin" turn about At, "screw" about the way ahead, "gear" shows only on the ground.
    public string? Moves { get; init; }
}
