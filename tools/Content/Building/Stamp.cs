using System.Security.Cryptography;
using System.Text;

namespace Zentor.Content.Building;

/// <summary>
/// A hash of names, sizes and times of all files and of the tool itself. It tells within milliseconds whether anything has
/// changed since the last build.
/// </summary>
public static class Stamp
{
    public static string Of(string folder)
    {
        var text = new StringBuilder($"{typeof(Stamp).Module.ModuleVersionId}\n");
        foreach (FileInfo file in new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
            .OrderBy(file => file.FullName, StringComparer.Ordinal))
            text.Append(file.FullName).Append('\t').Append(file.Length).Append('\t').Append(file.LastWriteTimeUtc.Ticks).Append('\n');
        // The schema of the design data and the core objects also change the results.
        foreach (string library in (string[])["Zentor.Design.dll", "Zentor.Net.dll", "Zentor.Engine.dll"])
            text.Append(new FileInfo(Path.Combine(AppContext.BaseDirectory, library)).LastWriteTimeUtc.Ticks).Append('\n');
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
