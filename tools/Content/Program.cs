using System.Diagnostics;
using Zentor.Content.Building;
using Zentor.Engine;

// Content ROOT: packs ROOT/content into ROOT/artifacts/content. The build calls it each time; see Content.csproj.
if (args is not [var root])
{
    Console.Error.WriteLine("usage: Content ROOT");
    return 2;
}

try
{
    return await Pack(root);
}
catch (Exception error)
{
    Console.Error.WriteLine($"Content : error : Packing broke off: {SourceFault.Describe(error)}"); // as the build reads errors without a place
    return 1;
}

static async Task<int> Pack(string root)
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
    Console.WriteLine($"Content packed in {watch.Elapsed.TotalSeconds:0.0} s");
    return 0;
}

static async Task<FileStream> WaitForTurn(string file)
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
static string CacheFolder(string root)
{
    if (Environment.GetEnvironmentVariable("ZENTOR_CONTENT_CACHE") is { Length: > 0 } chosen)
        return chosen;
    string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
    return home == "" ? Path.Combine(root, "artifacts", "content-cache") : Path.Combine(home, ".cache", "zentor");
}
