using Zentor.Engine;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A series of aircraft in a list, of which one is selected.</summary>
public sealed class UIAircraftCategoryItem : Component
{
    private const int MostCounted = 99;

    private static readonly Colour _COLOR_GRAY = new(0.78431374f, 0.78431374f, 0.78431374f, 0.5f);

    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _image = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageFrame = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _imageSelectFrame = null;
    [FromTemplate(Optional = true)] private readonly UIHighlight? _uiHighlightNew = null;
    [FromTemplate(Optional = true)] private readonly UIHighlight? _uiHighlightSynthesis = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goOwnedInfo = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textOwnedCount = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTitle = null;

    public UIButton Btn => _btn;

    public UIHighlight? UIHighlightNew => _uiHighlightNew;

    public UIHighlight? UIHighlightSynthesis => _uiHighlightSynthesis;

    public string SeriesName { get; private set; } = "";

    public void SetSeriesName(string seriesName)
    {
        if (seriesName == SeriesName)
            return;
        SeriesName = seriesName;
        if (_image != null)
            ZUtility.SetSeriesBannerSprite(_image, seriesName);
    }

    public void SetTitle(string title)
    {
        if (_textTitle != null)
            _textTitle.Text = title;
    }

    public void ActivateSelectFrame(bool active) => _imageSelectFrame?.SetActive(active);

    public void ShowWhiteOrGray(bool isWhite)
    {
        foreach (UIImage? image in (UIImage?[])[_image, _imageFrame])
            if (image != null)
                image.Colour = isWhite ? Colour.White : _COLOR_GRAY;
    }

    public void ShowOwnedInfo(bool show, int count)
    {
        _goOwnedInfo?.SetActive(show);
        if (show && _textOwnedCount != null)
            _textOwnedCount.Text = count > MostCounted ? $"{MostCounted}+" : $"{count}";
    }
}
