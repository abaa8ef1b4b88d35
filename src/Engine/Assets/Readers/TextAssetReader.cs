/*
 * Reads the text's bytes at once and leaves a Source that can read them anew.
 */
namespace Zentor.Engine;

internal sealed class TextAssetReader : IAssetReader
{
    public string Kind => "text";

    public Type Type => typeof(TextAsset);

    public object Read(AssetData data) => new TextAsset(data.Name, data.ReadOnce()) { Source = () => data.Again(data => data.ReadOnce()) };
}
