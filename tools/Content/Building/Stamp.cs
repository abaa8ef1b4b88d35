using System.Security.Cryptography;
using System.Text;

namespace Zentor.Content.Building;

/// <summary>Tells within milliseconds whether anything changed since the last build: names, sizes and times of all files, and the tool itself.</summary>
public static class Stamp
{
    public static string Of(string folder)
    {
        var text = new StringBuilder($"{typeof(Stamp).Module.ModuleVersionId}\n");
        foreach (FileInfo file in new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).OrderBy(file => file.FullName, StringComparer.Ordinal))
            text.Append(file.FullName).Append('\t').Append(file.Length).Append('\t').Append(file.LastWriteTimeUtc.Ticks).Append('\n');
        // The document's schema and the core objects shape what is made as well.
        foreach (string library in (string[])["Zentor.Design.dll", "Zentor.Net.dll", "Zentor.Engine.dll"])
            text.Append(new FileInfo(Path.Combine(AppContext.BaseDirectory, library)).LastWriteTimeUtc.Ticks).Append('\n');
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
