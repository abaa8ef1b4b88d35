namespace Zentor.Content.Shots;

/// <summary>One way to take a picture, used on every model of a folder and each of its skins.</summary>
public sealed record ShotDescription
{
    /// <summary>Folder in models/, or a single one of its models.</summary>
    public string Models { get; init; } = "";

    /// <summary>The models of the folder that are shown like this; without a list all of them.</summary>
    public string[] Only { get; init; } = [];

    /// <summary>Width and height of the picture in screen units.</summary>
    public float[] Size { get; init; } = [256, 256];

    /// <summary>Degrees by which the model is turned to the right; at 0 it shows its back.</summary>
    public float Turn { get; init; }

    /// <summary>Degrees by which the camera looks down.</summary>
    public float Above { get; init; }

    /// <summary>Degrees by which the picture leans to the right.</summary>
    public float Lean { get; init; }

    /// <summary>Share of the picture that the model fills.</summary>
    public float Fill { get; init; } = 0.94f;

    /// <summary>Shows only the upper share of the model, down to the picture's lower edge.</summary>
    public float Upper { get; init; } = 1;

    /// <summary>
    /// Cuts off what is wider than the picture instead of shrinking everything, so that the face stays large beside a wide hat.
    /// </summary>
    public bool Cut { get; init; }

    /// <summary>Drawn on blue paper instead of lit, and only in its own paint.</summary>
    public bool Blueprint { get; init; }

    /// <summary>Colour of the light from behind.</summary>
    public string Behind { get; init; } = "#FF9E5E";

    /// <summary>Colour of the light from below. Skin wants a warm one.</summary>
    public string Below { get; init; } = "#4FB4E0";
}
