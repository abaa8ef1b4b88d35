using System.Diagnostics;

namespace Zentor.Content.Building;

/// <summary>Brings ROOT/artifacts/content up to date with ROOT/content, one program at a time.</summary>
public static class Packer
{
    /// <param name="told">Gets a line with the time that it took, if anything had changed.</param>
    /// <returns>0, or 1 after errors in the sources, which are printed in the build's format. The last good content then stays.</returns>
    public static async Task<int> Pack(string root, TextWriter told)
    {
        string sources = Path.Combine(root, "content"), target = Path.Combine(root, "artifacts", "content"), stampFile = target + ".stamp";
        Directory.CreateDirectory(target);
        using FileStream turn = await WaitForTurn(target + ".lock"); // two builds of one working copy
        string stamp = Stamp.Of(sources); // taken before the work: changes made meanwhile are packed by the next build
        if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp + Stamp.Of(target)) // damaged bundles are packed anew
            return 0;

        var watch = Stopwatch.StartNew();
        var cache = new Cache(CacheFolder(root));
        IReadOnlyList<string> faults = new ContentBuild(sources, target, cache, told).Run();
        foreach (string fault in faults)
            Console.Error.WriteLine(fault);
        if (faults.Count > 0)
            return 1;
        File.WriteAllText(stampFile, stamp + Stamp.Of(target));
        cache.Tidy();
        await told.WriteLineAsync($"Content packed in {watch.Elapsed.TotalSeconds:0.0} s");
        return 0;
    }

    private static async Task<FileStream> WaitForTurn(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(file)) // if the file is missing, the error has another cause than a second build
            {
                await Task.Delay(50);
            }
        }
    }

    /// <summary>The cache's folder, shared by all working copies of a user.</summary>
    private static string CacheFolder(string root)
    {
        if (Environment.GetEnvironmentVariable("ZENTOR_CONTENT_CACHE") is { Length: > 0 } chosen)
            return chosen;
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        return home == "" ? Path.Combine(root, "artifacts", "content-cache") : Path.Combine(home, ".cache", "zentor");
    }
}
