using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Says in the whole lobby that the workshop is done with a part: until somebody fits it, the aircraft flies without.</summary>
public sealed class ReadyCall : Component
{
    private const long Ready = 810003751;
    private const float Reading = 3;

    /// <summary>Server seconds up to which everything has been told, also during the flight before this lobby. 0 before the first one.</summary>
    private static long _told;

    private int _looks;

    protected override void OnCreated() => this.Listen(EGameEvent.RESOURCE_CHANGED, Look); // every upgrade is paid

    protected override void OnEnabled()
    {
        if (_told == 0)
            _told = ZDayChangedNotifier.GetCurrentServerTimeStamp();
        Look();
    }

    private void Look() => TellNext(++_looks).Forget();

    private async Task TellNext(int look)
    {
        while (look == _looks && IsRunning && Next() is { } next)
        {
            if (next.End - ZDayChangedNotifier.GetCurrentServerTimeStamp() is > 0 and var left)
            {
                await Wait.RealSeconds(left, Disabled);
                continue;
            }

            await Wait.Until(() => ZLobbyModule.Instance is { IsBusy: false } && UIWindowManager.Instance?.TopWindow is not UIShowWindow, Disabled); // a medal has the screen to itself
            if (look != _looks)
                return;
            _told = next.End;
            if (!GameTools.IsGuideFinished() || UIWindowManager.Instance?.IsWindowOpened(nameof(UIHangarAircraftUpgradeWindow)) == true)
                continue; // the tutorial leads there itself, and there it shows
            ZUtility.ShowFloatingWindow(LocalizationManager.Format(Ready, ZContentManager.Assets.GetAircraft(next.Aircraft).Name, ZUtility.GetEquipmentCategoryName((int)next.Part)), true);
            await Wait.RealSeconds(Reading, Disabled);
        }
    }

    private static (long End, long Aircraft, EAirplaneEquipmentType Part)? Next()
    {
        (long End, long Aircraft, EAirplaneEquipmentType Part)? next = null;
        foreach (ZAircraftData aircraft in ZUtility.GetOwnedAircraft())
            foreach (EAirplaneEquipmentType part in ZAircraftData.Parts)
                if (aircraft.GetEquipmentUpgradeCD(part) is var end && end > _told && !(next?.End <= end))
                    next = (end, aircraft.DesignID, part);
        return next;
    }
}
