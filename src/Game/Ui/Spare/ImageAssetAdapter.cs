using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>Loads an image's sprite when it is first shown instead of with the template.</summary>
public sealed class ImageAssetAdapter : Component
{
    [FromTemplate(Optional = true)] private UIImage? _target = null;
    [FromTemplate] private readonly AssetReferenceSprite _spAdd = null!;

    protected override void OnCreated() => _target ??= Get<UIImage>();

    protected override void OnStart() => Load().Forget();

    private async Task Load()
    {
        Sprite? sprite = await ZUtility.GetCachedSprite(_spAdd);
        if (_target.Exists())
            _target.Sprite = sprite;
    }
}
