using Zentor.Engine;

namespace Zentor.Play;

/// <summary>Every widget and style on one screen, to judge them at a glance and to try them by hand.</summary>
public sealed class Gallery : Component
{
    [FromTemplate] private readonly UISlider _slider = null!;
    [FromTemplate] private readonly UIText _sliderValue = null!;
    [FromTemplate] private readonly UITextInput _name = null!;

    public string TypedName => _name.Text;

    [BoundInTemplate]
    public void SetLanguage(string language)
    {
        Fonts.Language = language;
        Assets.Find<Template>("templates/gallery")?.Instantiate();
        Object.Destroy();
    }

    [BoundInTemplate]
    public void OnSlide(float value) => _sliderValue.Text = value.ToString("0");

    [BoundInTemplate]
    public void OnClose() { }

    protected override void OnCreated() => OnSlide(_slider.Value);
}
