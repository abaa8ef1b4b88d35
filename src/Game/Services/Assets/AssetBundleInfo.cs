using Quorvane.AssetBundles.Protobuf;
using Zentor.Engine;

namespace Zentor.Game.Services;

public enum AssetBundleLoadState
{
    Unload,
    Loading,
    Loaded,
}

/// <summary>Where a bundle's file lies.</summary>
public enum AssetBundleLocation
{
    None,
    Package,
    Cache,
}

/// <summary>One bundle of the manifest, shared by everybody who asked for it.</summary>
public sealed class AssetBundleInfo(string identifier, AssetBundleLocation location, BundleDetails details)
{
    /// <summary>The bundle's name, which may contain "/".</summary>
    public string Identifier { get; } = identifier;

    public AssetBundleLocation Location { get; internal set; } = location;

    public BundleDetails Details { get; internal set; } = details;

    public Bundle? Instance { get; internal set; }

    public AssetBundleLoadState State { get; internal set; }

    /// <summary>Ends when the load under way has ended, well or badly.</summary>
    internal Task Load { get; set; } = Task.CompletedTask;
}
