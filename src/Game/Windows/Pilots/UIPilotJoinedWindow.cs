using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Shows a pilot who has joined the player.</summary>
public sealed class UIPilotJoinedWindow : UIShowWindow
{
    [FromTemplate] private readonly UIImage _imagePilotPhoto = null!;
    [FromTemplate] private readonly UIImage _imagePilotDarkness = null!;
    [FromTemplate] private readonly UIText _textPilotName = null!;
    [FromTemplate] private readonly UIText _textPilotCallSign = null!;
    [FromTemplate] private readonly UIText _textPilotLine = null!;
    [FromTemplate] private readonly UIImage _imagePilotType = null!;

    /// <summary>Design id of the pilot; 0 when the events were sent.</summary>
    private long _pilotDesignID;

    private Action? _onClickAction;

    /// <param name="action">Called when the player closes the window.</param>
    public void SetOnClickAction(Action? action) => _onClickAction = action;

    public void Assign(long pilotDesignID)
    {
        _pilotDesignID = pilotDesignID;
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilotDesignID);
        _textPilotName.Text = content.Name;
        _textPilotCallSign.TextID = content.CallSignID;
        _textPilotLine.TextID = content.JoinID;
        ZUtility.SetUnitTypeSprite(_imagePilotType, (int)ZentorDocument.Instance!.Wingmen[pilotDesignID].Label);
        ZUtility.SetCachedSprite(_imagePilotPhoto, content.FullPortraitImageAddr, false).Forget();
        ZUtility.SetCachedSprite(_imagePilotDarkness, content.FullPortraitImageAddr, false).Forget();
        Prepare();
    }

    protected override Task OnDismissed()
    {
        _onClickAction?.Invoke();
        return Play("Cheers");
    }

    /// <summary>Sends the events once, however the animation has ended. The badges for new pilots depend on them.</summary>
    protected override void OnShown()
    {
        if (_pilotDesignID != 0)
            new ZentorEventUIPilotJoinedWindowCompletedArgs(_pilotDesignID).SendEvent();
        _pilotDesignID = 0;
    }
}
