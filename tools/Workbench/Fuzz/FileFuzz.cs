using System.Buffers;
using Google.Protobuf;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Workbench.Fuzz;

/// <summary>
/// Damages files from the player's disk or from a server: bundles, manifests,
/// preferences, players' files and recorded flights of other players.
/// </summary>
public sealed class FileFuzz : IFuzzTarget, IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-fuzz-").FullName;
    private readonly byte[][] _bundles;
    private readonly byte[] _manifest, _preferences, _save, _trace;

    public FileFuzz()
    {
        string content = ContentFolder.Find();
        _bundles = [.. new DirectoryInfo(content).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(file => file.Length is > 0 and < 300_000)
            .Select(file => File.ReadAllBytes(file.FullName)).Where(bytes => bytes is [(byte)'P', (byte)'K', ..])];
        _manifest = new BundleManifest { BuildGUID = "build", Bundles = { ["bundle"] = new BundleDetails { Hash = "hash" } } }
            .ToByteArray();

        var values = new Preferences(In("preferences.json"));
        values.Set("Text", "云雀");
        values.Set("Number", 4711);
        values.Save();
        _preferences = File.ReadAllBytes(In("preferences.json"));

        using (var save = new StateFile(_folder))
        {
            save.Execute("INSERT INTO Accounts(ShowID) VALUES('FUZZ')");
            save.Execute("INSERT INTO Objects VALUES(1, $0, 1, $1)", Account.Category, NewAccount());
        }

        _save = File.ReadAllBytes(In("players.db"));
        _trace = Convert.FromBase64String(new ZReplay
        {
            PlayerName = "Ace", DataList = [new(0, ZReplay.ValueKeys.Mileage, 5), new(60, ZReplay.ValueKeys.Complete, 60)],
        }.ToBase64String());
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    public void Feed(Random random)
    {
        switch (random.Next(40))
        {
            case 0: // rarely, since it takes a hundred times as long as the others
                Refuses<IOException>(() => new StateFile(SaveFolder(random)).Dispose());
                break;
            case < 10:
                using (Bundle? bundle = Bundle.Open(In(Write("bundle", _bundles[random.Next(_bundles.Length)], random))))
                    for (int entry = 0; entry < bundle?.Entries.Count; entry++)
                        bundle.Bytes(entry);
                break;
            case < 20:
                Refuses<InvalidProtocolBufferException>(() => BundleManifest.Parser.ParseFrom(Damage.Do(_manifest, random)));
                break;
            case < 30:
                // Copies and damaged files that were put aside.
                foreach (string left in Directory.EnumerateFiles(_folder, "preferences.json.*"))
                    File.Delete(left);
                _ = new Preferences(In(Write("preferences.json", _preferences, random)));
                break;
            default:
                try
                {
                    ZReplay.FromBase64String(Convert.ToBase64String(Damage.Do(_trace, random)));
                }
                catch (Exception error) when (error is FormatException or InvalidDataException or EndOfStreamException)
                {
                    // The exceptions that FromBase64String documents.
                }

                break;
        }
    }

    private static byte[] NewAccount()
    {
        CoreObjectManager store = Players.NewStore();
        CoreObject account = store.createCoreObject(new CoreID(Account.Category, 1));
        var bytes = new ArrayBufferWriter<byte>();
        var writer = new WireWriter(store);
        writer.Open(bytes);
        MultiCoreObjectSync.Serialize(writer, new MultiCoreObjectSync(new Dictionary<CoreID, CoreObject> { [account.ID] = account }, null));
        writer.Close();
        return bytes.WrittenSpan.ToArray();
    }

    private static void Refuses<T>(Action read) where T : Exception
    {
        try
        {
            read();
        }
        catch (T)
        {
            // Refused, as expected.
        }
    }

    private string SaveFolder(Random random)
    {
        File.Delete(In("players.db-wal"));
        Write("players.db", _save, random);
        return _folder;
    }

    private string In(string name) => Path.Combine(_folder, name);

    private string Write(string name, byte[] bytes, Random random)
    {
        File.WriteAllBytes(In(name), Damage.Do(bytes, random));
        return name;
    }
}
