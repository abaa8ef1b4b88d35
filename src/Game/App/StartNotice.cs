using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>
/// Tells of a failure while the game starts, when nothing else may be there yet: neither windows nor the player's language.
/// </summary>
public sealed class StartNotice : Component
{
    private const long UnknownError = 800700000;
    private const long Again = 800000050;

    [FromTemplate] private readonly UIText _message = null!;
    [FromTemplate] private readonly UIText _cause = null!;
    [FromTemplate] private readonly UIText _again = null!;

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
        if ((Texts.Source ?? TextsOfPackage()) is { } texts)
            (notice._message.Text, notice._again.Text) = (texts(text) ?? notice._message.Text, texts(Again) ?? notice._again.Text);
        notice._cause.Text = error.Message;
        using (notice.Destroyed.Register(() => notice._closed.TrySetCanceled()))
            await notice._closed.Task;
        notice.Object.Destroy();
        if (error is AssetBundleLoaderException)
            AssetBundleLoader.Repair(); // the fault may lie in a download
        (error as StartException)?.Remedy?.Invoke();
    }

    /// <summary>The design data may be what is missing. The servers' own are as good for telling so.</summary>
    private static Func<long, string>? TextsOfPackage()
    {
        try
        {
            ZentorDocument.Instance ??= Design.AllDataSheet.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(Device.PackageFolder, "ZentorDocument")));
            return LocalizationManager.Get;
        }
        catch (Exception second) when (second is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    [BoundInTemplate]
    public void TryAgain() => _closed.TrySetResult();

    [BoundInTemplate]
    public void Quit() => GameLoop.Quit();
}
