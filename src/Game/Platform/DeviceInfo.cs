using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Data about this device for the servers, and the state of its network.</summary>
public static class DeviceInfo
{
    /// <summary>Key of the preference that holds a copy of <see cref="UniqueID"/>.</summary>
    internal const string Key = "Device.UniqueID";

    private const string ProductName = "/sys/devices/virtual/dmi/id/product_name";

    private static (string Folder, string ID) _unique;

    /// <summary>
    /// Id of this installation. Its file is in the player's data folder and moves with that to another device, because the device code is
    /// valid only together with this id. If the file is lost, the copy in the preferences is used. Only for the main thread.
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

    /// <summary>True when the device has any network connection. Local servers don't need one.</summary>
    public static bool HasNetwork => NetworkInterface.GetIsNetworkAvailable();

    private static string ReadModel()
    {
        try
        {
            return File.Exists(ProductName) && File.ReadAllText(ProductName).Trim() is { Length: > 0 } name ? name : "PC";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return "PC"; // some systems don't let programs read it
        }
    }

    private static string ReadOrMake(string file, string kept)
    {
        string made = kept.Length > 0 ? kept : RandomNumberGenerator.GetHexString(32, lowercase: true);
        try
        {
            // A file with anything but an id is damaged.
            if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 and <= 64 } known
                && known.All(char.IsAsciiLetterOrDigit))
            {
                return known;
            }

            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!System.OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var stream = new FileStream(file, options);
            stream.Write(Encoding.ASCII.GetBytes(made));
            // Written at once: after a power cut the servers would know the account only by an id that is lost.
            stream.Flush(flushToDisk: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game goes on with an id for this run only. The file isn't replaced, because it may hold the real id.
            Log.Error($"The name of this installation can't be read or kept: {error.Message}");
        }

        return made;
    }
}
