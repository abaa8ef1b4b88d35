using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows a new aircraft or a new skin.</summary>
public sealed class UIAircraftAcquiredWindow : UIShowWindow
{
    [FromTemplate] private readonly UIImage _imageAircraftPhoto = null!;
    [FromTemplate] private readonly UIImage _imageAircraftDarkness = null!;
    [FromTemplate] private readonly SceneObject _textAcquirePlane = null!;
    [FromTemplate] private readonly SceneObject _textAcquireSkin = null!;
    [FromTemplate] private readonly UIText _textAircraftName = null!;
    [FromTemplate] private readonly UIText _textLine = null!;
    [FromTemplate] private readonly SceneObject _gameObjectNewAircraft = null!;

    /// <summary>Mark for one more of an aircraft that the player had before, and for a skin.</summary>
    [FromTemplate] private readonly SceneObject _gameObjectGetAircraft = null!;

    /// <summary>The aircraft's stars.</summary>
    [FromTemplate] private readonly SceneObject[] _gameObjectAircraftRarity = null!;

    [FromTemplate] private readonly UIText _TextTierName = null!;
    [FromTemplate] private readonly UIImage _ImageTier = null!;
    [FromTemplate] private readonly UIImage _ImageType = null!;

    private Action? _onClickAction;
    private int _aircraftRarity;

    /// <summary>One timeline for each number of stars; skins use the first.</summary>
    protected override string Timeline => $"Init{_aircraftRarity}";

    /// <summary>True when the player had none of this aircraft before.</summary>
    /// <param name="gained">How many of it have just come and weren't shown yet.</param>
    public static bool IsNew(long aircraft, int gained = 1) =>
        ZUtility.GetOwnedAircraft().Count(owned => owned.DesignID == aircraft) <= gained;

    /// <summary>Opens the window, plays its animation, and waits until the player has closed it.</summary>
    public static async Task Show(Func<UIAircraftAcquiredWindow, Task> fill)
    {
        if (await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_AIRCRAFT_ACQUIRED, fill) is not { } window)
            return;
        window.PlayTimelineEffect();
        await window.WaitFinish();
    }

    /// <param name="action">Called once, when the window has closed.</param>
    public void SetOnClickAction(Action? action) => _onClickAction = action;

    /// <summary>Sets the aircraft. Completed when its pictures are loaded.</summary>
    public Task Assign(long aircraftDesignID, long aircraftRarity, bool IsNewAircraftAcquired)
    {
        Design.Airplane design = ZentorDocument.Instance!.Airplanes[aircraftDesignID];
        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraftDesignID);
        _TextTierName.Text = ZUtility.GetTierShortName(design.Tier);
        ZUtility.SetUnitTierSprite(_ImageTier, (int)design.Tier);
        ZUtility.SetUnitTypeSprite(_ImageType, (int)design.Label);
        int chapter = ZUtility.GetFirstChapter(design.Tier);
        string line = chapter > 1
            ? LocalizationManager.Format(ZDefine.LOCALIZATION_AIRCRAFT_FLIES_FROM, chapter)
            : LocalizationManager.Get(design.NameID + 2);
        return Fill(content.Name, line, content.FullImageAddr, (int)aircraftRarity, IsNewAircraftAcquired);
    }

    /// <inheritdoc cref="Assign"/>
    public Task AssignSkin(long aircraftSkinDesignID)
    {
        ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(aircraftSkinDesignID);
        _TextTierName.Text = "";
        long wearer = ZentorDocument.Instance!.Airplanes.FirstOrDefault(row => row.Value.SkinID.Contains(aircraftSkinDesignID)).Key;
        return Fill(content.Name, wearer == 0 ? "" : ZContentManager.Assets.GetAircraft(wearer).Name,
            content.FullImageAddr, null, isNew: false);
    }

    protected override void OnShown() => new ZentorEventUIAircraftAcquiredWindowCompletedArgs().SendEvent();

    protected override void OnClosed()
    {
        Action? action = _onClickAction;
        _onClickAction = null;
        try
        {
            action?.Invoke();
        }
        finally
        {
            base.OnClosed();
        }
    }

    /// <param name="stars">Null for a skin.</param>
    private Task Fill(string name, string line, AssetReferenceSprite picture, int? stars, bool isNew)
    {
        _aircraftRarity = stars is { } known && known >= 0 && known <= _gameObjectAircraftRarity.Length ? known : 0;
        _textAircraftName.Text = name;
        _textLine.Text = line;
        _gameObjectNewAircraft.SetActive(isNew);
        _gameObjectGetAircraft.SetActive(!isNew);
        _textAcquirePlane.SetActive(stars != null);
        _textAcquireSkin.SetActive(stars == null);
        _ImageTier.Object.SetActive(stars != null);
        _ImageType.Object.SetActive(stars != null);
        for (int i = 0; i < _gameObjectAircraftRarity.Length; i++)
            _gameObjectAircraftRarity[i].SetActive(i < stars);
        Prepare();
        return Task.WhenAll(ZUtility.SetCachedSprite(_imageAircraftPhoto, picture, false),
            ZUtility.SetCachedSprite(_imageAircraftDarkness, picture, false));
    }
}
