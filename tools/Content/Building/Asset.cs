namespace Zentor.Content.Building;

/// <summary>Something made, on its way into a bundle.</summary>
/// <param name="Kind">Tells the engine which reader understands the bytes.</param>
public sealed record Asset(string Kind, string Name, byte[] Bytes);
