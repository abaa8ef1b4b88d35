using Quorvane.AssetBundles.Protobuf;
using Zentor.Engine;

namespace Zentor.Game.Services;

public enum AssetBundleLoadState
{
    Unload,
    Loading,
    Loaded,
}

/// <summary>Where a bundle's file comes from.</summary>
public enum AssetBundleLocation
{
    None,
    Package,
    Cache,
}

/// <summary>A bundle of the manifest and its state. There is one object for each bundle.</summary>
public sealed class AssetBundleInfo(string identifier, AssetBundleLocation location, BundleDetails details)
{
    /// <summary>The bundle's name, which may contain "/".</summary>
    public string Identifier { get; } = identifier;

    public AssetBundleLocation Location { get; internal set; } = location;

    public BundleDetails Details { get; internal set; } = details;

    public Bundle? Instance { get; internal set; }

    public AssetBundleLoadState State { get; internal set; }

    /// <summary>Completed when the current load has ended, also after a failure.</summary>
    internal Task Load { get; set; } = Task.CompletedTask;
}
