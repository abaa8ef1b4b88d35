namespace Zentor.Game.Services;

/// <summary>Where the table of all assets lies.</summary>
public sealed class RuntimeAddressableConfiguration : ConfigurationAsset
{
    public string AddressablesBundle = "";
    public string AddressablesAssetName = "";
}
