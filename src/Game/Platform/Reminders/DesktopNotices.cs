using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Zentor.Game.Platform;

/// <summary>Shows notifications on Linux desktops, through the session bus with its command-line tool.</summary>
public sealed class DesktopNotices : INoticeService
{
    private const string Service = "org.freedesktop.Notifications";

    public async Task<uint?> Show(string title, string message)
    {
        // Arguments: sender, notification to replace, icon, title, text, buttons, hints, duration (-1: the desktop's own).
        string answer = await Call("Notify", "Zentor", "0", "", Quote(title), Quote(message), "[]", "{}", "int32 -1");
        string number = new([.. answer.Replace("uint32", "").Where(char.IsAsciiDigit)]); // "(uint32 12,)"
        return uint.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out uint notice) ? notice : null;
    }

    public Task Withdraw(uint notice) => Call("CloseNotification", notice.ToString(CultureInfo.InvariantCulture));

    /// <summary>Quotes a text for the tool, which reads values in the syntax of source code.</summary>
    private static string Quote(string text) => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"";

    /// <summary>Output of the tool; empty after a failure.</summary>
    private static async Task<string> Call(string method, params string[] arguments)
    {
        try
        {
            string[] call =
            [
                "call", "--session", "--dest", Service, "--object-path", "/org/freedesktop/Notifications",
                "--method", $"{Service}.{method}", .. arguments,
            ];
            using Process? tool = Process.Start(new ProcessStartInfo("gdbus", call)
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            });
            return tool == null ? "" : await tool.StandardOutput.ReadToEndAsync();
        }
        catch (Win32Exception)
        {
            return ""; // the tool isn't installed
        }
    }
}
