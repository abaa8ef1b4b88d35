/*
 * Loads the helmet picture whenever the object is enabled and again on HELMET_CHANGED, so a change
 * also reaches an image that is already on screen.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Shows the player's helmet in the image on the same object.</summary>
public sealed class OwnHelmet : Component
{
    protected override void OnCreated() => this.Listen(EGameEvent.HELMET_CHANGED, Show);

    protected override void OnEnabled() => Show();

    private void Show()
    {
        // Without an account the image stays unchanged.
        if (ZClient.Account is { } account)
            ZUtility.SetCachedSprite(Get<UIImage>(), ZContentManager.Assets.GetHelmet(account.ImageIndex).HeadImageAddr, false).Forget();
    }
}
