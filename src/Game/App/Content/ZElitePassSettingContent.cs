using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a season pass is shown.</summary>
public sealed class ZElitePassSettingContent : IZContent<ZElitePassSettingContent>
{
    public AssetReferenceGameObject ImagePrefabAddr = new();

    /// <summary>Texts that describe what the pass gives.</summary>
    public long[] ItemDescList = [];
}
