/*
 * Connects the sliders and toggle groups of the window with the fields of the shared
 * ZOptionSetting. OnWindowAwake attaches the toggle handlers, and OnWindowEnable copies the stored
 * values into the controls without raising their events, so showing the window writes nothing
 * back. After that, slider changes go through the two onClick slider methods and toggle changes
 * through the handlers made by Bind. The position of a toggle in its array is the value that gets
 * stored, so the arrays must keep their order.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Settings for language, sound, handedness and quality. Each change takes effect at once.</summary>
public sealed class UIOptionGameSettingWindow : UIGenericWindow
{
    [FromTemplate] private readonly UISlider _sliderMusicVolume = null!;
    [FromTemplate] private readonly UISlider _sliderSoundVolume = null!;
    [FromTemplate] private readonly UIText _textMusicVolume = null!;
    [FromTemplate] private readonly UIText _textSoundVolume = null!;

    /// <summary>For left-handed and right-handed players.</summary>
    [FromTemplate] private readonly UIToggle[] _toggleHanded = null!;

    /// <summary>High, normal, low.</summary>
    [FromTemplate] private readonly UIToggle[] _togglePictureQuality = null!;

    /// <summary>High, normal, low.</summary>
    [FromTemplate] private readonly UIToggle[] _toggleFPS = null!;

    [FromTemplate] private readonly UIText _textLanguage = null!;

    private static ZOptionSetting Settings => ZOptionSetting.Instance;

    /// <summary>
    /// Moves only the slider by one. The text and the setting are written in onClickMusicSlider.
    /// </summary>
    [BoundInTemplate]
    public void ButtonMusicVolumePlusOnClick() => _sliderMusicVolume.Value++;

    [BoundInTemplate]
    public void ButtonMusicVolumeMiusOnClick() => _sliderMusicVolume.Value--;

    [BoundInTemplate]
    public void ButtonSoundVolumePlusOnClick() => _sliderSoundVolume.Value++;

    [BoundInTemplate]
    public void ButtonSoundVolumeMinusOnClick() => _sliderSoundVolume.Value--;

    [BoundInTemplate]
    public void onClickMusicSlider(float value)
    {
        // The cast drops the fraction, so 49.9 shows as 49% and is stored as 49. Text and setting
        // use the same cast and can't differ.
        Show(_textMusicVolume, (int)value);
        Settings.MusicVolume = (int)value;
    }

    [BoundInTemplate]
    public void onClickSoundSlider(float value)
    {
        Show(_textSoundVolume, (int)value);
        Settings.SoundVolume = (int)value;
    }

    [BoundInTemplate]
    public void ButtonChangeLanguageWindowOnClick() =>
        ZUtility.Open<UIOptionGameSettingSelectLanguageWindow>(window => window.SetOnClickAction(null));

    protected override void OnWindowAwake()
    {
        Bind(_toggleHanded,
            chosen => Settings.Handed = chosen == 0 ? ZOptionSetting.HANDED.LEFT_HANDED : ZOptionSetting.HANDED.RIGHT_HANDED);
        // The index is cast straight to the enum, so the order of the toggles must match the
        // numeric values of QUALITY.
        Bind(_togglePictureQuality, chosen => Settings.PictureQuality = (ZOptionSetting.QUALITY)chosen);
        Bind(_toggleFPS, chosen => Settings.FramePerSecond = (ZOptionSetting.QUALITY)chosen);
    }

    protected override void OnWindowEnable()
    {
        _sliderMusicVolume.SetWithoutEvent(Settings.MusicVolume);
        _sliderSoundVolume.SetWithoutEvent(Settings.SoundVolume);
        Show(_textMusicVolume, Settings.MusicVolume);
        Show(_textSoundVolume, Settings.SoundVolume);
        // The reverse of the mapping in OnWindowAwake: toggle 0 is left-handed, and any value
        // other than LEFT_HANDED selects toggle 1.
        _toggleHanded[Settings.Handed == ZOptionSetting.HANDED.LEFT_HANDED ? 0 : 1].SetWithoutEvent(true);
        _togglePictureQuality[Level(Settings.PictureQuality)].SetWithoutEvent(true);
        _toggleFPS[Level(Settings.FramePerSecond)].SetWithoutEvent(true);
        // When the saved key has no entry among the language names, the text stays as it was.
        if (LocalizationManager.GetStrings(UIOptionGameSettingSelectLanguageWindow.LanguageNames)
            .TryGetValue(Settings.LanguageKey, out string? name))
        {
            _textLanguage.Text = name;
        }
    }

    private static void Bind(UIToggle[] toggles, Action<int> choose)
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            // The handler runs long after the loop. Without this copy all handlers would share i,
            // which by then equals toggles.Length.
            int index = i;
            toggles[i].Changed.Add(on =>
            {
                // A toggle that goes off is ignored. Otherwise switching from toggle 0 to toggle 2
                // could store 0 again, depending on which event came last.
                if (on)
                    choose(index);
            });
        }
    }

    /// <summary>Any other saved value counts as the lowest quality.</summary>
    private static int Level(ZOptionSetting.QUALITY quality) =>
        quality is ZOptionSetting.QUALITY.HIGH or ZOptionSetting.QUALITY.NORMAL ? (int)quality : (int)ZOptionSetting.QUALITY.LOW;

    private static void Show(UIText text, int percent) => text.Text = string.Format(CultureInfo.InvariantCulture, "{0}%", percent);
}
