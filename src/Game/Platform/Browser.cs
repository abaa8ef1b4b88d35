using System.ComponentModel;
using System.Diagnostics;
using Zentor.Core;

namespace Zentor.Game.Platform;

public static class Browser
{
    /// <summary>Opens a web page in the system's browser. Does nothing for an empty address.</summary>
    public static void Open(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? page) || page.Scheme is not ("https" or "http"))
            return;
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception error)
        {
            Log.Warning($"The desktop opens no web pages: {error.Message}");
        }
    }
}
