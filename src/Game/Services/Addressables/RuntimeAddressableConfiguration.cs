namespace Zentor.Game.Services;

/// <summary>Path of the table of asset ids.</summary>
public sealed class RuntimeAddressableConfiguration : ConfigurationAsset
{
    public string AddressablesBundle = "";
    public string AddressablesAssetName = "";
}
