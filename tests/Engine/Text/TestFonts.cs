/*
 * Finds the fonts by walking up from the folder of the test binaries until a folder holds
 * content/fonts, so the depth of the build output doesn't matter.
 */
namespace Zentor.Engine.Tests;

/// <summary>The game's own fonts, from their sources.</summary>
internal static class TestFonts
{
    public static FontFace Load(string name) => new(name, File.ReadAllBytes(PathOf(name)));

    public static string PathOf(string name)
    {
        string folder = AppContext.BaseDirectory;
        // Above the root the folder becomes null and Path.Combine throws, so a missing folder ends
        // the search instead of looping for ever.
        while (!Directory.Exists(Path.Combine(folder, "content", "fonts")))
            folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "content", "fonts", name + ".ttf");
    }
}
