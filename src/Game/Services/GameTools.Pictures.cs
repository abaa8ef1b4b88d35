using Zentor.Engine;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    /// <summary>
    /// Pixels that are uploaded in one frame; a larger picture gets a frame of its own. Without a graphics card a million pixels take
    /// several frames' time.
    /// </summary>
    private const int PixelsAtOnce = 200_000;

    private static int _frameOfPictures, _pixelsHandedOver;

    /// <summary>Uploads the pictures below an object before it is shown. Returns in the same frame when all are uploaded already.</summary>
    public static async Task PreparePictures(SceneObject root, bool includeInactive, CancellationToken cancel)
    {
        if (Graphics.Device == null)
            return;
        Texture[] missing = [.. root.AllBelow<UIImage>(includeInactive).Select(image => image.ShownSprite?.Texture)
            .OfType<Texture>().Where(texture => texture.Handle == null).Distinct()];
        if (Array.Exists(missing, texture => texture.IsForgotten))
            await Background.Run(() => Parallel.ForEach(missing, texture => texture.ReadAhead()));
        foreach (Texture texture in missing)
            await PreparePicture(texture, cancel);
    }

    /// <summary>Uploads one picture. Waits for the next frame when this one has uploaded enough.</summary>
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
            {
                _frameOfPictures = Time.Frame;
                _pixelsHandedOver = 0;
            }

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
