/*
 * Lays out content on disk for the loader: a package folder with bundles and a built-in file, and
 * a server folder that starts empty. The constructor writes the package's bundles, puts their
 * finished manifest into the built-in file, copies it to Remote and points the static Device at
 * the folders. It therefore has to run before AssetBundleLoader.Initialize. AddRemote then changes
 * only Remote and the server's folder. Manifests map a bundle's name to its details, and the file
 * is named by the hash in them.
 */
using System.Security.Cryptography;
using Google.Protobuf;
using Quorvane.AssetBundles.Protobuf;

namespace Zentor.Game.Tests;

/// <summary>A package and a data folder of their own, and a server's folder with more than the package has.</summary>
public sealed class ContentFixture : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    /// <summary>Where an asset called "name" is found by an id.</summary>
    private static readonly Quorvane.Addressables.Protobuf.Addressables _table = new()
    {
        BundleNames = { "default", "ui" },
        GuidMap = { ["id-1"] = new() { BundleIndex = 1, AssetName = "name" }, ["id-2"] = new() { BundleIndex = 9, AssetName = "name" } },
    };

    /// <param name="package">The bundles that come with the program; each holds the text "name" with its own name.</param>
    public ContentFixture(params string[] package)
    {
        Directory.CreateDirectory(ServerAssets);
        Directory.CreateDirectory(Path.Combine(_folder, "package", "assets"));
        Package = new BundleManifest { BuildGUID = "build-1" };
        foreach (string name in package)
            Add(Package, name, Path.Combine(_folder, "package", "assets"));
        // Comes after the loop because it holds the manifest's bytes as they are now; a bundle
        // added to Package later would be missing in it.
        using (FileStream builtIn = File.Create(Path.Combine(_folder, "package", ContentFolder.BuiltIn)))
            BundleWriter.Write(builtIn, ContentFolder.BuiltIn,
            [
                ("text", AssetBundleLoader.BuiltinManifestResourcePath, Package.ToByteArray()),
                ("text", "ui/only", "built in"u8.ToArray()),
                ("configuration", nameof(RuntimeAddressableConfiguration),
                    "{ \"AddressablesBundle\": \"default\", \"AddressablesAssetName\": \"table\" }"u8.ToArray()),
            ]);
        // A deep copy, so that AddRemote leaves Package as it is and tests can tell what only the
        // server has.
        Remote = Package.Clone();
        Device.PackageFolder = Path.Combine(_folder, "package");
        Device.DataFolder = Path.Combine(_folder, "data");
    }

    public BundleManifest Package { get; }

    public BundleManifest Remote { get; }

    public string ServerAssets => Path.Combine(_folder, "server");

    /// <summary>Adds a bundle that only the server has, padded with noise.</summary>
    public BundleDetails AddRemote(string name, int size = 0, params string[] needs) => Add(Remote, name, ServerAssets, size, needs);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private static BundleDetails Add(BundleManifest manifest, string name, string folder, int size = 0, params string[] needs)
    {
        byte[] noise = new byte[size];
        // The size is the seed: the same name and size give the same noise, while another size
        // gives a bundle another hash, which tests use to replace one.
        new Random(size).NextBytes(noise);
        using var stream = new MemoryStream();
        BundleWriter.Write(stream, name,
        [
            ("text", "name", System.Text.Encoding.UTF8.GetBytes(name)),
            ("text", "noise", noise),
            ("text", "table", _table.ToByteArray()),
        ]);
        // The first 32 hex digits, half of the SHA-256, name the file; the check code holds the
        // whole of it.
        byte[] bytes = stream.ToArray(), hash = SHA256.HashData(bytes);
        var details = new BundleDetails
        {
            Hash = Convert.ToHexStringLower(hash)[..32],
            CheckCode = Convert.ToBase64String(hash),
            SizeBytes = (uint)bytes.Length,
            Dependencies = { needs },
        };
        File.WriteAllBytes(Path.Combine(folder, details.Hash), bytes);
        // Replaces an entry of the same name. The file of the old one stays in the folder under
        // its old hash.
        manifest.Bundles[name] = details;
        return details;
    }
}
