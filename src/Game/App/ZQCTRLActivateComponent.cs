/*
 * Sets the Enabled flag of Target from the picture quality, once in OnStart and then at each
 * PictureQualityChanged that is raised between OnEnabled and OnDisabled.
 */
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.App;

/// <summary>Switches another component on or off, depending on the quality setting.</summary>
public sealed class ZQCTRLActivateComponent : Component
{
    [FromTemplate] private readonly Component Target = null!;
    [FromTemplate] private readonly bool High = true;
    [FromTemplate] private readonly bool Normal = true;
    [FromTemplate] private readonly bool Low = false;

    /// <summary>
    /// A quality without an arm of its own assigns Target's present state back, so nothing changes.
    /// With the defaults, LOW switches Target off.
    /// </summary>
    public void ChangeQuality(ZOptionSetting.QUALITY quality) => Target.Enabled = quality switch
    {
        ZOptionSetting.QUALITY.HIGH => High,
        ZOptionSetting.QUALITY.NORMAL => Normal,
        ZOptionSetting.QUALITY.LOW => Low,
        _ => Target.Enabled,
    };

    protected override void OnEnabled() => ZOptionSetting.Instance.PictureQualityChanged += ChangeQuality;

    protected override void OnStart() => ChangeQuality(ZOptionSetting.Instance.PictureQuality);

    /// <summary>
    /// Otherwise the settings instance would keep this component referenced and go on calling it.
    /// </summary>
    protected override void OnDisabled() => ZOptionSetting.Instance.PictureQualityChanged -= ChangeQuality;
}
