/*
 * Checks that picture quality and frame rate start from defaults, take effect when set, and are
 * saved. A second test reads the sound volumes back as whole percents. Both work on shared static
 * state, so each puts back part of what it touched: the event handler or the volumes.
 */
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Rules;

public sealed class OptionSettingTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void What_was_never_chosen_has_its_defaults_and_choices_are_applied_and_told()
    {
        ZOptionSetting settings = ZOptionSetting.Instance;
        ZQualitySettings.ApplyFromSettings();
        Assert.Equal((Quality.Medium, 60, false), (Graphics.Quality, Graphics.FrameRate, ZQualitySettings.IsLowQuality()));

        var told = new List<ZOptionSetting.QUALITY>();
        settings.PictureQualityChanged += told.Add;
        // The chained assignment runs the setter twice with LOW. Setting an unchanged value still
        // raises the event, so two entries are expected.
        settings.PictureQuality = settings.PictureQuality = ZOptionSetting.QUALITY.LOW;
        settings.FramePerSecond = ZOptionSetting.QUALITY.NORMAL;
        settings.PictureQualityChanged -= told.Add;
        Assert.Equal((Quality.Low, 30, true), (Graphics.Quality, Graphics.FrameRate, ZQualitySettings.IsLowQuality()));
        Assert.Equal([ZOptionSetting.QUALITY.LOW, ZOptionSetting.QUALITY.LOW], told);
        Assert.Equal((2, 1), (SaveManager.GetInt("Save.Selected.PictureQuality"), SaveManager.GetInt("Save.Selected.FPSQuality")));
    }

    [Theory]
    [InlineData(0.456f, 46, 45)]
    [InlineData(0.125f, 12, 12)]  // halves go to the even neighbour
    [InlineData(0.53f, 53, 53)]   // a single-precision 0.53 is a little less
    [InlineData(0.59f, 59, 59)]
    public void Volumes_are_percents(float volume, int music, int sound)
    {
        AudioManager.SetBGMVolume(volume);
        AudioManager.SetSEVolume(volume);
        // Music rounds to the nearest percent while sound drops the fraction: 45.6 becomes 46 and
        // 45.
        Assert.Equal((music, sound), (ZOptionSetting.Instance.MusicVolume, ZOptionSetting.Instance.SoundVolume));
        AudioManager.SetBGMVolume(1);
        AudioManager.SetSEVolume(1);
    }
}
