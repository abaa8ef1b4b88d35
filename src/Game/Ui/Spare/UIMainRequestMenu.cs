using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A list of entries that appear one after the other. Templates place and start it.</summary>
public sealed class UIMainRequestMenu : Component
{
    [FromTemplate(Optional = true)] private readonly UIMainRequestItem[]? _requestItems = null;

    /// <summary>Seconds between two items.</summary>
    [FromTemplate] private readonly float _itemZoomInDelay = 0;

    public bool IsAnimating => _requestItems?.Any(item => item.IsAnimating) == true;

    [BoundInTemplate]
    public void PlayZoomIn() => ZoomIn();

    public void ZoomIn() => ZoomInItems().Forget();

    private async Task ZoomInItems()
    {
        foreach (UIMainRequestItem item in _requestItems ?? [])
        {
            item.PlayZoomIn();
            if (_itemZoomInDelay > 0)
                await Wait.Seconds(_itemZoomInDelay, Disabled);
        }
    }
}
