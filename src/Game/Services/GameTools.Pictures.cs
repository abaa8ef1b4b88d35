using Zentor.Engine;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    /// <summary>So many are handed over in one frame, or one picture that has more: without a graphics card a million takes several frames' time.</summary>
    private const int PixelsAtOnce = 200_000;

    private static int _frameOfPictures, _pixelsHandedOver;

    /// <summary>Hands the pictures below an object to the drawing device before anybody sees them. No frame passes when it has them all.</summary>
    public static async Task PreparePictures(SceneObject root, bool includeInactive, CancellationToken cancel)
    {
        if (Graphics.Device == null)
            return;
        Texture[] missing = [.. root.AllBelow<UIImage>(includeInactive).Select(image => image.ShownSprite?.Texture).OfType<Texture>().Where(texture => texture.Handle == null).Distinct()];
        if (Array.Exists(missing, texture => texture.IsForgotten))
            await Background.Run(() => Parallel.ForEach(missing, texture => texture.ReadAhead()));
        foreach (Texture texture in missing)
            await PreparePicture(texture, cancel);
    }

    /// <summary>The same for one. Whoever comes when the frame has enough to do waits for the next.</summary>
    public static async Task PreparePicture(Texture texture, CancellationToken cancel)
    {
        if (Graphics.Device is not { } device)
            return;
        if (texture is { Handle: null, IsForgotten: true })
            await Background.Run(texture.ReadAhead);
        int pixels = texture.Width * texture.Height;
        while (texture is { Handle: null, IsDisposed: false })
        {
            if (_frameOfPictures != Time.Frame)
                (_frameOfPictures, _pixelsHandedOver) = (Time.Frame, 0);
            if (_pixelsHandedOver == 0 || _pixelsHandedOver + pixels <= PixelsAtOnce)
            {
                _pixelsHandedOver += pixels;
                device.Prepare(texture);
                return;
            }

            await Wait.NextFrame(cancel);
        }
    }
}
