using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Stands on an aircraft's hangar model and says from how far it is best seen.</summary>
public sealed class ZHangarAircraftPerformSetting : Component
{
    /// <summary>In the order of the hangar's cameras.</summary>
    public enum CameraType
    {
        Small,
        Medium,
        Large,
    }

    [FromTemplate] private readonly CameraType _camType = CameraType.Small;

    public CameraType CamType => _camType;
}
