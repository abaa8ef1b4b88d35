/*
 * Lets a font read its bytes in parts where they lie uncompressed, else hands them over whole.
 */
namespace Zentor.Engine;

internal sealed class FontReader : IAssetReader
{
    public string Kind => "font";

    public Type Type => typeof(FontFace);

    public object Read(AssetData data) =>
        data.Parts is { } parts ? new FontFace(data.Name, data.Size, parts) : new FontFace(data.Name, data.Bytes);
}
