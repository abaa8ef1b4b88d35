namespace Zentor.Engine;

/// <summary>Names an asset that is loaded later. Templates write the asset's path.</summary>
public interface IAssetReference
{
    string AssetGUID { get; init; }
}
