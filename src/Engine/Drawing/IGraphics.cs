namespace Zentor.Engine;

/// <summary>
/// Draws each frame's picture: a window, or a device that draws nothing. It
/// keeps its copies of textures and meshes in their handles.
/// </summary>
public interface IGraphics
{
    /// <summary>Pixels of the window for one unit of the 900 x 1600 screen.</summary>
    float PixelsPerUnit { get; }

    /// <summary>Whether <see cref="View.Blur"/> is shown. Where the processor draws it would cost half of the pictures.</summary>
    bool BlursViews => false;

    /// <summary>Takes a texture or mesh over now, so that its first picture costs no more than the next.</summary>
    void Prepare(object asset);

    /// <summary>Draws the cameras' views in their order, the interface above them, and shows the result.</summary>
    void Draw(IReadOnlyList<View> views, UiDrawing ui);

    /// <summary>The last picture.</summary>
    Texture Capture();
}

/// <summary>How much work a picture may cost. Names and order are those that the player's settings keep.</summary>
public enum Quality
{
    Low,
    Medium,
    High,
}

/// <summary>The device in use. Null in tests, tools and simulations: then nothing is drawn and all else works.</summary>
public static class Graphics
{
    public static IGraphics? Device { get; set; }

    /// <summary>The window sets it to what the machine can do, the player's settings overwrite that.</summary>
    public static Quality Quality { get; set; } = Quality.High;

    /// <summary>Most pictures a second.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>
    /// Set it in each frame in which something goes on by itself and players watch with their hands off:
    /// the window saves power when nobody touches anything for a while.
    /// </summary>
    public static bool IsWatched { get; set; }

    /// <summary>The interface's part of this frame's picture.</summary>
    public static UiDrawing Ui { get; } = new();

    /// <summary>The cameras' views in this frame, in drawing order. They lie behind the interface.</summary>
    public static List<View> Views { get; } = [];
}
