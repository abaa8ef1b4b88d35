namespace Zentor.Engine;

/// <summary>Where the packed content lies: bundles by their hash in "assets", and beside it what is built in.</summary>
public static class ContentFolder
{
    /// <summary>The bundle that is there before any manifest is read. Its assets' names are whole paths.</summary>
    public const string BuiltIn = "builtin";

    /// <summary>The folder "content" beside the program, else artifacts/content of the working copy that it was built in.</summary>
    public static string Find()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, "content");
        if (File.Exists(Path.Combine(beside, BuiltIn)))
            return beside;
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            string made = Path.Combine(folder, "artifacts", "content");
            if (File.Exists(Path.Combine(made, BuiltIn)))
                return made;
        }

        throw new DirectoryNotFoundException($"no packed content beside or above {AppContext.BaseDirectory}: build tools/Content");
    }
}
