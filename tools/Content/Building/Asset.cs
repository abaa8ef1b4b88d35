namespace Zentor.Content.Building;

/// <summary>The bytes of one asset, to be packed into a bundle.</summary>
/// <param name="Kind">Tells the engine which reader understands the bytes.</param>
public sealed record Asset(string Kind, string Name, byte[] Bytes);
