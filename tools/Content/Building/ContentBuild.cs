using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Engine;

namespace Zentor.Content.Building;

/// <summary>
/// Makes artifacts/content out of content/: bundles in "assets", and the bundle of built-in content with the manifest. It also writes the
/// design document and the core-object file as plain files, for programs that don't read bundles.
/// </summary>
/// <param name="told">Gets a line for each percent of the work.</param>
public sealed class ContentBuild(string sourceFolder, string target, Cache cache, TextWriter? told = null)
{
    private static readonly string[] _plainFiles = ["ZentorDocument", "AllDataSheet"];

    private readonly string _assets = Path.Combine(target, "assets");

    /// <summary>Returns all errors in the sources. With any, the present content stays as it is.</summary>
    public IReadOnlyList<string> Run()
    {
        var sources = new SourceTree(sourceFolder);
        IMaker[] makers =
        [
            .. typeof(ContentBuild).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IMaker)))
                .OrderBy(type => type.FullName, StringComparer.Ordinal).Select(type => (IMaker)Activator.CreateInstance(type)!),
        ];
        var faults = new ConcurrentBag<string>();
        List<Job> jobs = [];
        foreach (IMaker maker in makers)
            Try(maker.GetType().Name, () => jobs.AddRange(maker.Plan(sources, cache)), faults);

        List<PackedBundle> bundles = Pack(jobs, faults);
        if (!faults.IsEmpty)
            return [.. faults.Distinct().Order(StringComparer.Ordinal)];

        PackedBundle? builtIn = bundles.Find(bundle => bundle.Name == ContentFolder.BuiltIn);
        bundles.RemoveAll(bundle => bundle.Name == ContentFolder.BuiltIn);
        bundles.Add(PackTable(bundles));
        Install(bundles, builtIn);
        return [];
    }

    /// <param name="what">Named in the message of an error that names no source file.</param>
    private static void Try(string what, Action action, ConcurrentBag<string> faults)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            foreach (Exception one in error is AggregateException several ? several.Flatten().InnerExceptions : [error])
                faults.Add(one is SourceFault ? one.ToString() : $"{what} : error : {SourceFault.Describe(one)}");
        }
    }

    /// <summary>
    /// Runs the jobs that aren't in the cache, the longest first, and packs each bundle as soon as its last asset is made.
    /// </summary>
    private List<PackedBundle> Pack(List<Job> jobs, ConcurrentBag<string> faults)
    {
        var packed = new ConcurrentBag<PackedBundle>();
        var bundles = jobs.GroupBy(job => job.Bundle).Select(group => new Packing(group.Key, [.. group])).ToList();
        (Packing bundle, Job job, int index)[] work = [.. bundles.Where(bundle => !cache.Has(bundle.Key))
            .SelectMany(bundle => bundle.Jobs.Select((job, index) => (bundle, job, index)))];
        var progress = new Progress(told, work.Sum(item => item.job.Cost));
        // As many as there are cores: .NET begins more where they are slow to end, and each may take hundreds of megabytes.
        var atOnce = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        Parallel.ForEach(Partitioner.Create(work.OrderByDescending(item => item.job.Cost), EnumerablePartitionerOptions.NoBuffering),
            atOnce, item => Try(item.bundle.Name, () =>
            {
                (Packing bundle, Job job, int index) = item;
                bundle.Made[index] = job.Cost > 0 ? cache.Remember(job.Key, job.Make) : job.Make();
                progress.Add(job.Cost);
                if (Interlocked.Decrement(ref bundle.Missing) == 0)
                {
                    cache.Write(bundle.Key, stream => BundleWriter.Write(stream, bundle.Name, Checked(bundle)));
                    Array.Clear(bundle.Made); // frees the memory: all bundles together take a gigabyte
                }
            }, faults));

        if (faults.IsEmpty)
            Parallel.ForEach(bundles, bundle => packed.Add(Read(bundle.Name, bundle.Key, bundle.Jobs.SelectMany(job => job.Mentions))));
        return [.. packed.OrderBy(bundle => bundle.Name, StringComparer.Ordinal)];
    }

    private static IEnumerable<(string, string, byte[])> Checked(Packing bundle)
    {
        var names = new HashSet<(string, string)>();
        foreach (Asset asset in bundle.Made.SelectMany(assets => assets))
        {
            if (!names.Add((asset.Kind, asset.Name)))
                throw new InvalidDataException($"two sources make the {asset.Kind} {asset.Name}");
            yield return (asset.Kind, asset.Name, asset.Bytes);
        }
    }

    /// <summary>Makes the table of assets that content refers to by an id, which is the asset's path.</summary>
    private PackedBundle PackTable(List<PackedBundle> bundles)
    {
        var table = new Quorvane.Addressables.Protobuf.Addressables();
        foreach (PackedBundle bundle in bundles)
        {
            foreach (BundleEntry entry in bundle.Entries)
                table.GuidMap[$"{bundle.Name}/{entry.Name}"] = new() { BundleIndex = table.BundleNames.Count, AssetName = entry.Name };
            table.BundleNames.Add(bundle.Name);
        }

        const string name = "addressables";
        Asset asset = new("text", "Addressables", Bytes(table));
        string key = Convert.ToHexStringLower(SHA256.HashData(asset.Bytes));
        cache.Write(key, stream => BundleWriter.Write(stream, name, [(asset.Kind, asset.Name, asset.Bytes)]));
        return Read(name, key, []);
    }

    private PackedBundle Read(string name, string key, IEnumerable<string> mentions)
    {
        string file = cache.PathOf(key);
        byte[] hash;
        using (FileStream stream = File.OpenRead(file))
            hash = SHA256.HashData(stream);
        using Bundle? bundle = Bundle.Open(file);
        if (bundle == null)
        {
            File.Delete(file);
            throw new IOException($"{file} was damaged. The next build makes it anew");
        }

        return new PackedBundle(name, file, hash, new FileInfo(file).Length, bundle.Entries, [.. mentions]);
    }

    private void Install(List<PackedBundle> bundles, PackedBundle? builtIn)
    {
        Directory.CreateDirectory(_assets);
        var manifest = new BundleManifest();
        foreach (PackedBundle bundle in bundles)
        {
            manifest.Bundles[bundle.Name] = new BundleDetails
            {
                CheckCode = Convert.ToBase64String(bundle.Hash),
                SizeBytes = checked((uint)bundle.Size),
                Hash = bundle.FileName,
                Dependencies =
                {
                    bundles.Where(other => other != bundle && other.Paths.Overlaps(bundle.Mentions)).Select(other => other.Name),
                },
            };
            string file = Path.Combine(_assets, bundle.FileName);
            if (!IsWhole(file, bundle.Hash))
                Replace(file, unfinished => File.Copy(bundle.File, unfinished));
        }

        manifest.BuildGUID = HashOf(string.Concat(bundles.Select(bundle => bundle.FileName)))[..32];
        WriteBuiltIn(builtIn, manifest);
        WritePlainFiles(bundles);

        // Delete old bundles last, so that a running game finds its own until the new ones are complete.
        HashSet<string> wanted = [.. bundles.Select(bundle => bundle.FileName)];
        foreach (string file in Directory.EnumerateFiles(_assets).Where(file => !wanted.Contains(Path.GetFileName(file))).ToList())
            File.Delete(file);
    }

    private static string HashOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    private static bool IsWhole(string file, byte[] hash)
    {
        if (!File.Exists(file))
            return false;
        using FileStream stream = File.OpenRead(file);
        return SHA256.HashData(stream).AsSpan().SequenceEqual(hash);
    }

    private void WriteBuiltIn(PackedBundle? builtIn, BundleManifest manifest)
    {
        List<(string, string, byte[])> assets = [("text", "BuiltInAssetsManifest", Bytes(manifest))];
        if (builtIn != null)
        {
            using Bundle bundle = Bundle.Open(builtIn.File)!;
            assets.AddRange(bundle.Entries.Select((entry, index) => (entry.Kind, entry.Name, bundle.Bytes(index)!)));
        }

        Replace(Path.Combine(target, ContentFolder.BuiltIn), unfinished =>
        {
            using FileStream stream = File.Create(unfinished);
            BundleWriter.Write(stream, ContentFolder.BuiltIn, assets);
        });
    }

    private void WritePlainFiles(List<PackedBundle> bundles)
    {
        if (bundles.Find(bundle => bundle.Name == "default") is not { } usual)
            return;
        using Bundle bundle = Bundle.Open(usual.File)!;
        foreach (string name in _plainFiles)
        {
            if (bundle.Find<TextAsset>(name) is { } asset)
                Replace(Path.Combine(target, name), unfinished => File.WriteAllBytes(unfinished, asset.Bytes));
        }
    }

    private static void Replace(string file, Action<string> write)
    {
        string unfinished = file + ".new";
        File.Delete(unfinished);
        write(unfinished);
        File.Move(unfinished, file, overwrite: true);
    }

    /// <summary>Maps in the order of their keys, so that the same message always has the same bytes.</summary>
    private static byte[] Bytes(IMessage message)
    {
        using var stream = new MemoryStream();
        using (var output = new CodedOutputStream(stream) { Deterministic = true })
            message.WriteTo(output);
        return stream.ToArray();
    }

    private sealed class Packing(string name, Job[] jobs)
    {
        public int Missing = jobs.Length;

        public string Name => name;

        public Job[] Jobs => jobs;

        public IReadOnlyList<Asset>[] Made { get; } = new IReadOnlyList<Asset>[jobs.Length];

        public string Key { get; } = Keys.Of(typeof(Packing), [], [name, .. jobs.Select(job => job.Key)]);
    }

    private sealed record PackedBundle(
        string Name, string File, byte[] Hash, long Size, IReadOnlyList<BundleEntry> Entries, HashSet<string> Mentions)
    {
        /// <summary>
        /// The same on every machine, so that friends' games of one version know each other's content as their own. Pictures, models and
        /// sounds come out a hair differently with another processor or C library: their bundles are named by their sources. The others are
        /// named by their index, because a zip made on Windows has other bytes.
        /// </summary>
        public string FileName { get; } = (Entries.Any(entry => entry.Kind is "texture" or "mesh" or "sound")
            ? Path.GetFileName(File)
            : HashOf(new BundleIndex(Name, Entries).ToString()))[..32];

        public HashSet<string> Paths { get; } = [.. Entries.Select(entry => $"{Name}/{entry.Name}")];
    }
}
