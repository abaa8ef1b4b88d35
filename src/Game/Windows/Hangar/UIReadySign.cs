using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Sign that a part's upgrade is done, so that the part can be fitted.</summary>
public sealed class UIReadySign : Component
{
    [FromTemplate] private readonly SceneObject _sign = null!;

    /// <summary>Shown while the upgrade runs.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _working = null;

    /// <summary>Opens the window for upgrades. Null when the sign is on a button that does so.</summary>
    [FromTemplate(Optional = true)] private readonly UIButton? _button = null;

    private ZAircraftData? _aircraft;

    /// <summary>End of the upgrade in server seconds; null for none.</summary>
    private long? _due;

    private int _assigned;

    public void Assign(ZAircraftData? aircraft, IEnumerable<EAirplaneEquipmentType> parts)
    {
        _aircraft = aircraft;
        long? due = parts.Select(part => (long?)aircraft?.GetEquipmentUpgradeCD(part)).Where(end => end > 0).Min();
        if (due == _due)
        {
            Show(); // lists assign the same again and again, and one wait is enough
            return;
        }

        _due = due;
        _assigned++;
        ShowInTime();
    }

    protected override void OnCreated() =>
        _button?.Click.Add(() => ZUtility.Open<UIHangarAircraftUpgradeWindow>(window => window.Assign(_aircraft!)));

    protected override void OnEnabled() => ShowInTime();

    /// <summary>Returns the seconds until the part is ready, when that is still to come.</summary>
    private double? Show()
    {
        double? left = _due - ZDayChangedNotifier.GetCurrentServerTimeStamp();
        _sign.SetActive(left <= 0);
        _working?.SetActive(left > 0);
        return left > 0 ? left : null;
    }

    private void ShowInTime()
    {
        if (Show() is { } left && IsRunning)
            ShowAfter(left, _assigned).Forget();
    }

    private async Task ShowAfter(double seconds, int assigned)
    {
        await Wait.RealSeconds((float)seconds, Disabled);
        if (assigned == _assigned)
            ShowInTime();
    }
}
