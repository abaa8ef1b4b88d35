using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Zentor.Engine;

namespace Zentor.Content.Building;

/// <summary>
/// Makes the cache's keys. A key covers the sources and the code of the maker, which is embedded in the tool: after a change to a
/// maker its results are made anew.
/// </summary>
public static class Keys
{
    private static readonly Dictionary<string, string> _versions = ReadVersions();

    public static string Of(Type maker, IEnumerable<SourceFile> sources, params IEnumerable<string> more)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Add(_versions[maker.Namespace!.Split('.')[^1]]);
        foreach (SourceFile source in sources)
        {
            Add(source.Path);
            hash.AppendData(source.Hash);
        }

        foreach (string word in more)
            Add(word);
        return Convert.ToHexStringLower(hash.GetHashAndReset());

        void Add(string text)
        {
            byte[] bytes = Encoding.UTF8.GetBytes(text);
            hash.AppendData(BitConverter.GetBytes(bytes.Length));
            hash.AppendData(bytes);
        }
    }

    /// <summary>A hash of each folder of the tool's code.</summary>
    private static Dictionary<string, string> ReadVersions()
    {
        Assembly tool = typeof(Keys).Assembly;
        return tool.GetManifestResourceNames().Order(StringComparer.Ordinal).GroupBy(name => name.Split('/', '\\')[0])
            .ToDictionary(group => group.Key, group =>
            {
                using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
                hash.AppendData(Encoding.UTF8.GetBytes(BundleIndex.Format));
                foreach (string name in group)
                {
                    using var text = new MemoryStream();
                    tool.GetManifestResourceStream(name)!.CopyTo(text);
                    hash.AppendData(text.ToArray());
                }

                return Convert.ToHexStringLower(hash.GetHashAndReset());
            });
    }
}
