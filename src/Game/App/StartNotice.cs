using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>
/// Tells of a failure while the game starts, when nothing else may be there yet: neither windows nor the player's language.
/// </summary>
public sealed class StartNotice : Component
{
    private const long UnknownError = 800700000;

    [FromTemplate] private readonly UIText _message = null!;
    [FromTemplate] private readonly UIText _cause = null!;

    private readonly TaskCompletionSource _closed = new();

    /// <summary>Ends when the player wants to go on.</summary>
    public static async Task Show(SceneObject canvas, Exception error)
    {
        if (BuiltInResources.Load<Template>(nameof(StartNotice)) is not { } template)
            throw new InvalidDataException($"The program has no {nameof(StartNotice)}");
        StartNotice notice = template.Instantiate<StartNotice>(canvas);
        long text = error switch
        {
            StartException start => start.TextID,
            AssetBundleLoaderException => StartException.FilesDamaged,
            _ => UnknownError,
        };
        notice._message.Text = Texts.Source?.Invoke(text) ?? notice._message.Text;
        notice._cause.Text = error.Message;
        using (notice.Destroyed.Register(() => notice._closed.TrySetCanceled()))
            await notice._closed.Task;
        notice.Object.Destroy();
        if (error is AssetBundleLoaderException)
            AssetBundleLoader.RestoreFactory(); // the fault may lie in a download
        (error as StartException)?.Remedy?.Invoke();
    }

    [BoundInTemplate]
    public void TryAgain() => _closed.TrySetResult();

    [BoundInTemplate]
    public void Quit() => GameLoop.Quit();
}
