using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Zentor.Game.Platform;

/// <summary>The notices of free desktops, asked for over the session's bus with the tool that comes with it.</summary>
public sealed class DesktopNotices : INoticeService
{
    private const string Service = "org.freedesktop.Notifications";

    public async Task<uint?> Show(string title, string message)
    {
        // Sender, a notice to replace, icon, title, text, buttons, hints, and how long: as the desktop likes.
        string answer = await Call("Notify", "Zentor", "0", "", Quote(title), Quote(message), "[]", "{}", "int32 -1");
        string number = new([.. answer.Replace("uint32", "").Where(char.IsAsciiDigit)]); // "(uint32 12,)"
        return uint.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out uint notice) ? notice : null;
    }

    public Task Withdraw(uint notice) => Call("CloseNotification", notice.ToString(CultureInfo.InvariantCulture));

    /// <summary>The tool reads values as they stand in a program's text.</summary>
    private static string Quote(string text) => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"";

    /// <summary>Empty without an answer.</summary>
    private static async Task<string> Call(string method, params string[] arguments)
    {
        try
        {
            using Process? tool = Process.Start(new ProcessStartInfo("gdbus", ["call", "--session", "--dest", Service, "--object-path", "/org/freedesktop/Notifications", "--method", $"{Service}.{method}", .. arguments])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            });
            return tool == null ? "" : await tool.StandardOutput.ReadToEndAsync();
        }
        catch (Win32Exception)
        {
            return ""; // no such tool
        }
    }
}
