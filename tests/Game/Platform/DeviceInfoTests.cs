/*
 * Checks that DeviceInfo.UniqueID stays the same when its file is missing, empty or full of
 * control characters, and that a usable name found in the file wins over the remembered one. Start
 * imitates a new run of the program, while SaveManager.Store carries what is remembered from one
 * run to the next.
 */
using Zentor.Game.App;
using Zentor.Game.Platform;

namespace Zentor.Game.Tests;

public sealed class DeviceInfoTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public DeviceInfoTests() => SaveManager.Store = new Preferences();

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("\0\u0001\u007f")]
    [InlineData("another", true)] // the file came with the player's folder from another machine
    public void The_name_of_this_installation_survives_its_file(string? left, bool wins = false)
    {
        string file = Path.Combine(_folder, "device"), name = Start();
        Assert.Equal(name, File.ReadAllText(file));
        // The name has to outlast this: once the file is deleted too, only the store can still
        // give it back.
        ZDataCache.ClearPrefs();
        File.Delete(file);
        if (left != null)
            File.WriteAllText(file, left);
        string expected = wins ? left! : name;
        Assert.Equal(expected, Start());
        Assert.Equal(expected, File.ReadAllText(file));
    }

    /// <summary>A program asks once.</summary>
    private string Start()
    {
        Device.DataFolder = Path.Combine(_folder, "elsewhere");
        Preferences kept = SaveManager.Store;
        SaveManager.Store = new Preferences();
        // Asked for its side effect: with another folder and an empty store, the answer of the
        // previous run is no longer at hand when the real ones are put back.
        _ = DeviceInfo.UniqueID;
        SaveManager.Store = kept;
        Device.DataFolder = _folder;
        return DeviceInfo.UniqueID;
    }
}
