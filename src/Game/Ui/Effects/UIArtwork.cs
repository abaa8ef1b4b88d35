using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows an animated picture that a content record names as a template.</summary>
public sealed class UIArtwork : Component
{
    private string _name = "";
    private SceneObject? _shown;

    /// <summary>Replaces the artwork. A reference without a name leaves the place empty.</summary>
    public void Show(AssetReferenceGameObject artwork)
    {
        if (artwork.AssetGUID == _name)
            return;
        _name = artwork.AssetGUID;
        _shown?.Destroy();
        _shown = null;
        if (_name.Length > 0)
            Load(artwork).Forget(_name);
    }

    private async Task Load(AssetReferenceGameObject artwork)
    {
        Template? template = await artwork.LoadAsync();
        if (template == null || IsDestroyed || artwork.AssetGUID != _name || _shown != null)
            return;
        SceneObject made = _shown = template.InstantiateAsleep(Object);
        await GameTools.PreparePictures(made, includeInactive: true, Destroyed);
        if (made == _shown)
            made.Wake();
    }
}
