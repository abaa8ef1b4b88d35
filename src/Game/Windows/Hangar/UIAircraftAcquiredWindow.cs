using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Out of the evening sun comes a new aircraft, or one in fresh paint. A tap jumps to the end of the show, the next one closes.</summary>
public sealed class UIAircraftAcquiredWindow : UIGenericWindow
{
    private const string ShowKey = "Init";

    /// <summary>Seconds into the show at which the first star lands, and between two of them.</summary>
    private const float FirstStar = 2.26f, NextStar = 0.18f;

    [FromTemplate] private readonly UIButton _closeButton = null!;
    [FromTemplate] private readonly UIImage _imageAircraftPhoto = null!;
    [FromTemplate] private readonly UIImage _imageAircraftDarkness = null!;
    [FromTemplate] private readonly SceneObject _textAcquirePlane = null!;
    [FromTemplate] private readonly SceneObject _textAcquireSkin = null!;
    [FromTemplate] private readonly UIText _textAircraftName = null!;
    [FromTemplate] private readonly UIText _textLine = null!;
    [FromTemplate] private readonly SceneObject _gameObjectNewAircraft = null!;

    /// <summary>The stars, from the first.</summary>
    [FromTemplate] private readonly SceneObject[] _gameObjectAircraftRarity = null!;

    [FromTemplate] private readonly UIText _TextTierName = null!;
    [FromTemplate] private readonly UIImage _ImageType = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;

    private Action? _onClickAction;
    private bool _isAnimaDone = true;
    private int _aircraftRarity;
    private TaskCompletionSource<bool>? _taskCompletion;

    /// <summary>Opens it, plays its show, and ends when the player has seen it.</summary>
    public static async Task Show(Action<UIAircraftAcquiredWindow> fill)
    {
        UIAircraftAcquiredWindow? window = await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_AIRCRAFT_ACQUIRED, fill);
        if (window == null)
            return;
        window.PlayTimelineEffect();
        await window.WaitFinish();
    }

    public void SetOnClickAction(Action? action) => _onClickAction = action;

    public void Assign(long aircraftDesignID, long aircraftRarity, bool IsNewAircraftAcquired)
    {
        Design.Airplane design = ZentorDocument.Instance!.Airplanes[aircraftDesignID];
        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraftDesignID);
        Fill(content.Name, LocalizationManager.Get(design.NameID + 2), content.FullImageAddr, (int)aircraftRarity, IsNewAircraftAcquired);
        _TextTierName.Text = ZUtility.GetTierShortName(design.Tier);
        ZUtility.SetUnitTypeSprite(_ImageType, (int)design.Label);
    }

    public void AssignSkin(long aircraftSkinDesignID)
    {
        ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(aircraftSkinDesignID);
        Fill(content.Name, "", content.FullImageAddr, 0, isNew: false);
        _TextTierName.Text = "";
    }

    public void PlayTimelineEffect()
    {
        _isAnimaDone = false;
        _timelineController.Play(ShowKey).Forget();
        for (int i = 0; i < _aircraftRarity; i++)
            Tween.After(FirstStar + NextStar * i, () => AudioManager.PlaySound("strike"), this).Unscaled();
    }

    public Task<bool> WaitFinish() => _taskCompletion?.Task ?? Task.FromResult(true);

    [BoundInTemplate]
    public void onFinish()
    {
        if (_isAnimaDone)
            return;
        _isAnimaDone = true;
        Tween.KillAll(this);
        new ZentorEventUIAircraftAcquiredWindowCompletedArgs().SendEvent();
    }

    protected override void OnWindowAwake() => _closeButton.Click.Add(GoBack);

    public override Task GoBack()
    {
        if (_isAnimaDone)
            return Close();
        _timelineController.Stop(ShowKey, completeTimeline: true);
        return Task.CompletedTask;
    }

    protected override void OnClosed()
    {
        onFinish();
        Action? action = _onClickAction;
        _onClickAction = null;
        try
        {
            action?.Invoke();
        }
        finally
        {
            _taskCompletion?.TrySetResult(true);
        }
    }

    private void Fill(string name, string line, AssetReferenceSprite picture, int stars, bool isNew)
    {
        _taskCompletion?.TrySetResult(true);
        _taskCompletion = new TaskCompletionSource<bool>();
        (_isAnimaDone, _aircraftRarity) = (true, Math.Clamp(stars, 0, _gameObjectAircraftRarity.Length));
        (_textAircraftName.Text, _textLine.Text) = (name, line);
        ZUtility.SetCachedSprite(_imageAircraftPhoto, picture, false).Forget();
        ZUtility.SetCachedSprite(_imageAircraftDarkness, picture, false).Forget();
        _gameObjectNewAircraft.SetActive(isNew);
        _textAcquirePlane.SetActive(stars > 0);
        _textAcquireSkin.SetActive(stars == 0);
        _ImageType.Object.SetActive(stars > 0);
        for (int i = 0; i < _gameObjectAircraftRarity.Length; i++)
            _gameObjectAircraftRarity[i].SetActive(i < stars);
        _timelineController.SetAsFirstFrame(ShowKey).Forget();
    }
}
