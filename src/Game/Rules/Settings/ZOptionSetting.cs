using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

/// <summary>The player's settings. Language and volumes are passed on to the services that save them; the rest is saved here.</summary>
public sealed class ZOptionSetting : ISingleton<ZOptionSetting>
{
    /// <summary>Quality of the picture, and of the frame rate.</summary>
    public enum QUALITY
    {
        HIGH,
        NORMAL,
        LOW,
    }

    public enum HANDED
    {
        RIGHT_HANDED,
        LEFT_HANDED,
    }

    public enum ButtonStatus
    {
        OFF,
        ON,
    }

    // Switches for reminders. They aren't saved.
    public ButtonStatus IsAllNotice = ButtonStatus.ON;
    public ButtonStatus IsRewardNotice = ButtonStatus.ON;
    public ButtonStatus IsEnergyNotice = ButtonStatus.ON;
    public ButtonStatus IsBarNotice = ButtonStatus.ON;
    public ButtonStatus IsDeploymentNotice = ButtonStatus.ON;
    public ButtonStatus IsNewEventNotice = ButtonStatus.ON;
    public ButtonStatus IsLimitedTimeOnSale = ButtonStatus.ON;

    private QUALITY _PictureQuality = QUALITY.NORMAL;
    private QUALITY _FramePerSecond = QUALITY.HIGH;

    /// <summary>Raised after each choice, also when the quality stays the same.</summary>
    public event Action<QUALITY>? PictureQualityChanged;

    public string LanguageKey
    {
        get => LocalizationManager.CurrentLanguage;
        set => LocalizationManager.CurrentLanguage = value;
    }

    /// <summary>Percent.</summary>
    public int MusicVolume
    {
        get => (int)MathF.Round(AudioManager.BGMVolume * 100, MidpointRounding.ToEven);
        set => AudioManager.SetBGMVolume(value / 100f);
    }

    /// <summary>Percent.</summary>
    public int SoundVolume
    {
        get => (int)(AudioManager.SEVolume * 100 + 0.001f); // 0.53 * 100 can be a little less than 53
        set => AudioManager.SetSEVolume(value / 100f);
    }

    public HANDED Handed
    {
        get => (HANDED)SaveManager.GetInt(ZDefine.KEY_SELECTED_HANDED);
        set => SaveManager.SetInt(ZDefine.KEY_SELECTED_HANDED, (int)value);
    }

    public QUALITY PictureQuality
    {
        get => _PictureQuality = (QUALITY)SaveManager.GetInt(ZDefine.KEY_SELECTED_PICTURE_QUALITY, (int)QUALITY.NORMAL);
        set
        {
            if (value != _PictureQuality)
                ZQualitySettings.ApplyPicture(value);
            SaveManager.SetInt(ZDefine.KEY_SELECTED_PICTURE_QUALITY, (int)value);
            _PictureQuality = value;
            PictureQualityChanged?.Invoke(value);
        }
    }

    public QUALITY FramePerSecond
    {
        get => _FramePerSecond = (QUALITY)SaveManager.GetInt(ZDefine.KEY_SELECTED_FPS_QUALITY);
        set
        {
            if (value != _FramePerSecond)
                ZQualitySettings.ApplyFPS(value);
            SaveManager.SetInt(ZDefine.KEY_SELECTED_FPS_QUALITY, (int)value);
            _FramePerSecond = value;
        }
    }
}
