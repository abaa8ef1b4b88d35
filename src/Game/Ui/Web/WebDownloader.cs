using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Downloads one file, passes it to the callback and removes itself. Several can run at once.</summary>
public abstract class WebDownloader<T> : Component where T : class
{
    private static SceneObject? _autoObj;

    private string _path = "";
    private Action<T?> _cb = null!;

    /// <summary>Parent of the running downloads. It isn't destroyed with the scenes.</summary>
    public static SceneObject AutoObj =>
        _autoObj.OrNone() ?? (_autoObj = GameTools.CreateUniqueGameObject("_WebDownloader", dontDestroy: true));

    /// <param name="cb">Called with the result; with null when the download fails.</param>
    public void OnInit(string? path, Action<T?> cb)
    {
        if (string.IsNullOrEmpty(path))
        {
            Log.Error("try to load resource with empty path");
            DestroyComponent();
            return;
        }

        _path = path;
        _cb = cb;
        Get().Forget();
    }

    public async Task Get()
    {
        T? result = null;
        try
        {
            using WebRequest request = _OnCreate(_path);
            if (await request.Send(Destroyed) != WebResult.Success)
                Log.Error(
                    $"[WebDownloader] failed to download:{_path} Error:{(request.Error.Length > 0 ? request.Error : request.StatusCode)}");
            else
                result = await _OnFinished(request);
        }
        catch (InvalidDataException error)
        {
            Log.Error($"[WebDownloader] failed to download:{_path} Error:{error.Message}");
        }
        finally
        {
            DestroyComponent();
        }

        _cb(result);
    }

    protected abstract WebRequest _OnCreate(string path);

    /// <exception cref="InvalidDataException">The downloaded data has another type.</exception>
    protected abstract Task<T> _OnFinished(WebRequest request);
}
