namespace Zentor.Game.Services;

/// <summary>Keys of the saved language and sound settings.</summary>
public static class Defines
{
    public const string SAVE_SELECTED_LANGUAGE = "Save.Selected.Language";
    public const string SAVE_BGM_VOLUMN = "Save.BGM.Volumn";
    public const string SAVE_SE_VOLUMN = "Save.SE.Volumn";
    public const string SAVE_BGM_MUTE = "Save.BGM.Mute";
    public const string SAVE_SE_MUTE = "Save.SE.Mute";

    /// <summary>Seconds in which music fades.</summary>
    public const float AUDIO_DEFAULT_ADUIO_FADE_TIME = 0.3f;
}
