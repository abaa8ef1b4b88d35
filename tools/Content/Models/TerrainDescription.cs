namespace Zentor.Content.Models;

/// <summary>A tile of ground that repeats without a seam, in metres. z 0 is its near edge, x 0 its middle.</summary>
public sealed record TerrainDescription
{
    public string Name { get; init; } = "";
    public string? Like { get; init; } // another tile, whose fields are used where this one has none
    // What stands on the ground changes sides; noise, river and the ends stay, so that the tile still fits its neighbours.
    public bool Mirror { get; init; }
    public float[] Size { get; init; } = [320, 480]; // width, length
    public float Cell { get; init; } = 7;
    public int Seed { get; init; }
    public float Base { get; init; }

    public Row[] Noise { get; init; } = [];   // amplitude, wavelength, octaves, stretch, "soft" or "ridged"
    public Row[] Islands { get; init; } = []; // x, z, radius, height, steepness
    public Row[] Pads { get; init; } = [];    // x, z, radius, height: level ground for the battle's units
    public CanyonDescription? Canyon { get; init; }
    public WaterDescription? Water { get; init; }
    public Row[] Roads { get; init; } = [];   // width, x, z, x, z, …, colour

    public Row[] Colours { get; init; } = []; // height, colour
    public string Cliff { get; init; } = "#000000";
    public Row[] Scatter { get; init; } = []; // count, height from, to, steepest slope, size from, to, prop
    public Row[] Place { get; init; } = [];   // x, z, heading, size, prop

    /// <summary>The tile as it is built, with <see cref="Mirror"/> carried out.</summary>
    public TerrainDescription Seen() => !Mirror ? this : this with
    {
        Islands = Turn(Islands, at => at == 0),
        Pads = Turn(Pads, at => at == 0),
        Roads = Turn(Roads, at => at % 2 == 1), // after the width, x and z take turns
        Place = Turn(Place, at => at is 0 or 2),
    };

    private static Row[] Turn(Row[] rows, Func<int, bool> changes) =>
        [.. rows.Select(row => row with { Numbers = [.. row.Numbers.Select((number, at) => changes(at) ? -number : number)] })];
}

public sealed record CanyonDescription
{
    public float[] Path { get; init; } = [0]; // x of the river at equal steps along the tile
    public float Floor { get; init; }
    public float Rim { get; init; }
    public float Depth { get; init; }
    public int Steps { get; init; } = 4;
    public float Rough { get; init; }
    public float[] Bed { get; init; } = [0, 0]; // width and depth of the river's own channel
}

public sealed record WaterDescription
{
    public float Level { get; init; }
    public float Wave { get; init; } = 0.5f;
    public string Deep { get; init; } = "#000000";
    public string Shallow { get; init; } = "#000000";
    public string Foam { get; init; } = "#FFFFFF";
    public float Clear { get; init; } = 6; // depth in metres at which the sea floor is lost
}

/// <summary>A layer of clouds between ground and aircraft.</summary>
public sealed record CloudDescription
{
    public string Name { get; init; } = "";
    public float[] Size { get; init; } = [360, 480];
    public int Seed { get; init; }
    public float Height { get; init; }
    public int Count { get; init; }
    public float Lane { get; init; } // share of the width that stays free in the middle
    public int[] Puffs { get; init; } = [4, 8];
    public float[] Radius { get; init; } = [8, 20];
    public float Flat { get; init; } = 0.4f;
    public string Colour { get; init; } = "#FFFFFF";
    public float Cover { get; init; } = 0.5f; // opacity
}
