using System.Diagnostics;

namespace Zentor.Content.Building;

/// <summary>Brings ROOT/artifacts/content up to date with ROOT/content, one program at a time.</summary>
public static class Packer
{
    /// <param name="told">Hears how long it took, if there was anything to do.</param>
    /// <returns>0, or 1 after faults in the sources, which are told as the build reads errors. The last good content stays then.</returns>
    public static async Task<int> Pack(string root, TextWriter told)
    {
        string sources = Path.Combine(root, "content"), target = Path.Combine(root, "artifacts", "content"), stampFile = target + ".stamp";
        Directory.CreateDirectory(target);
        using FileStream turn = await WaitForTurn(target + ".lock"); // two builds of one working copy
        string stamp = Stamp.Of(sources); // what changes from here on is packed the next time
        if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp + Stamp.Of(target)) // damaged bundles are packed anew
            return 0;

        var watch = Stopwatch.StartNew();
        var cache = new Cache(CacheFolder(root));
        IReadOnlyList<string> faults = new ContentBuild(sources, target, cache).Run();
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
            catch (IOException) when (File.Exists(file)) // without the file it isn't others that are in the way
            {
                await Task.Delay(50);
            }
        }
    }

    /// <summary>One for all working copies of a user: what one of them has made, the next one finds.</summary>
    private static string CacheFolder(string root)
    {
        if (Environment.GetEnvironmentVariable("ZENTOR_CONTENT_CACHE") is { Length: > 0 } chosen)
            return chosen;
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        return home == "" ? Path.Combine(root, "artifacts", "content-cache") : Path.Combine(home, ".cache", "zentor");
    }
}
