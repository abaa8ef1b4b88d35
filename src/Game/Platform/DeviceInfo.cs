using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>What the servers are told about this machine, and what the game asks about its network.</summary>
public static class DeviceInfo
{
    /// <summary>Of the preference that keeps <see cref="UniqueID"/> too.</summary>
    internal const string Key = "Device.UniqueID";

    private const string ProductName = "/sys/devices/virtual/dmi/id/product_name";

    private static (string Folder, string ID) _unique;

    /// <summary>
    /// Names this installation. It lies beside the player's other data and moves with them to another machine: the device code
    /// is good for this name only. Should its file be lost, the preferences still have it. Main thread only.
    /// </summary>
    public static string UniqueID
    {
        get
        {
            if (_unique.Folder != Device.DataFolder)
                _unique = (Device.DataFolder, ReadOrMake(Path.Combine(Device.DataFolder, "device"), SaveManager.GetString(Key)));
            if (SaveManager.GetString(Key) != _unique.ID)
                SaveManager.SetString(Key, _unique.ID);
            return _unique.ID;
        }
    }

    public static string Model { get; } = ReadModel();

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>Whether there is any way out of this machine. Servers on the machine itself need none.</summary>
    public static bool HasNetwork => NetworkInterface.GetIsNetworkAvailable();

    private static string ReadModel()
    {
        try
        {
            return File.Exists(ProductName) && File.ReadAllText(ProductName).Trim() is { Length: > 0 } name ? name : "PC";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return "PC"; // some systems keep it from programs
        }
    }

    private static string ReadOrMake(string file, string kept)
    {
        string made = kept.Length > 0 ? kept : RandomNumberGenerator.GetHexString(32, lowercase: true);
        try
        {
            if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 and <= 64 } known && known.All(char.IsAsciiLetterOrDigit)) // else it is damaged
                return known;
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!System.OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var stream = new FileStream(file, options);
            stream.Write(Encoding.ASCII.GetBytes(made));
            stream.Flush(flushToDisk: true); // the servers keep the account through a power cut, and know it by this name
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Playing for once is better than not at all. What lies there stays: it may be the player's real name.
            Log.Error($"The name of this installation can't be read or kept: {error.Message}");
        }

        return made;
    }
}
