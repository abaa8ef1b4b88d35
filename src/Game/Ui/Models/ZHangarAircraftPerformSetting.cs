using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>On an aircraft's hangar model: which of the hangar's cameras shows it.</summary>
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
