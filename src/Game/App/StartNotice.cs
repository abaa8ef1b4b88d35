using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>Shows a failure during the start of the game, when neither windows nor the player's language may be loaded yet.</summary>
public sealed class StartNotice : Component
{
    private const long UnknownError = 800700000;
    private const long Again = ZDefine.LOCALIZATION_CONFIRM;

    /// <summary>
    /// Seconds before the choices come in. They begin anew with each click: whoever clicks OK again and again until a server answers hasn't
    /// read the question that then comes up under the mouse. Whoever waits for a choice clicks as soon as it is seen, so it counts then.
    /// </summary>
    private const float Reading = 2;

    [FromTemplate] private readonly UIText _message = null!;
    [FromTemplate] private readonly UIText _cause = null!;
    [FromTemplate] private readonly UIText _again = null!;

    /// <summary>All that can be pressed.</summary>
    [FromTemplate] private readonly CanvasGroup _answers = null!;
    [FromTemplate] private readonly SceneObject _ok = null!;

    /// <summary>
    /// Buttons that replace the OK button when the player has a choice: the first choice, one of the others, and the parent of those.
    /// </summary>
    [FromTemplate] private readonly UIButton _likeliest = null!;
    [FromTemplate] private readonly UIButton _choice = null!;
    [FromTemplate] private readonly SceneObject _choices = null!;

    /// <summary>In place of the first choice when a hasty press on the brightest button could give an account away.</summary>
    [FromTemplate] private readonly UIButton _no = null!;

    private readonly TaskCompletionSource _closed = new();
    private Tween? _comingIn;
    private Action? _remedy;

    protected override void OnEnabled() => Pointers.AnyDown += OnAnyDown;

    protected override void OnDisabled() => Pointers.AnyDown -= OnAnyDown;

    /// <summary>Shows the notice. Completed when the player goes on.</summary>
    public static async Task Show(SceneObject canvas, Exception error)
    {
        if (BuiltInResources.Load<Template>(nameof(StartNotice)) is not { } template)
            throw new InvalidDataException($"The program has no {nameof(StartNotice)}");
        StartNotice notice = template.Instantiate<StartNotice>(canvas);
        try
        {
            await notice.Ask(error);
        }
        finally
        {
            GameTools.Destroy(notice.Object);
        }

        if (error is not StartException)
            AssetBundleLoader.Repair(); // the fault may be in a download, even if its checksum is right
        notice._remedy?.Invoke();
    }

    private async Task Ask(Exception error)
    {
        long text = error switch
        {
            StartException start => start.TextID,
            AssetBundleLoaderException => StartException.FilesDamaged,
            _ => UnknownError,
        };
        if ((Texts.Source ?? TextsOfPackage()) is { } texts)
        {
            _message.Text = texts(text) ?? _message.Text;
            _again.Text = texts(Again) ?? _again.Text;
        }

        // An error may quote what a visited server has sent. Here the game itself would seem to say it.
        bool mayQuote = text == UnknownError && Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.Visited.Length > 0;
        _cause.Text = mayQuote ? error.GetType().Name : Log.WithoutHome(error.Message);
        _remedy = (error as StartException)?.Remedy;
        Offer((error as StartException)?.Choices ?? [], text == StartException.KnownToServer ? _no : _likeliest);
        using (Destroyed.Register(() => _closed.TrySetCanceled()))
            await _closed.Task;
    }

    private void Offer(IReadOnlyList<(string Name, Action Choose)> choices, UIButton first)
    {
        if (choices.Count == 0)
            return;
        _cause.Object.SetActive(false); // the player can choose and needs no support
        _ok.SetActive(false);
        _choices.SetActive(choices.Count > 1);
        for (int i = 0; i < choices.Count; i++)
        {
            (string name, Action choose) = choices[i];
            UIButton button = i == 0 ? first : _choice.Copy();
            button.Object.SetActive(true);
            UIText label = button.Object.AllBelow<UIText>().Single();
            // Without tags, because players have typed the names.
            label.Tags = false;
            label.Text = name;
            button.Click.Add(() =>
            {
                _remedy = choose;
                TryAgain();
            });
        }

        _answers.Interactable = false;
        _answers.Alpha = 0;
        _comingIn = Tween.After(Reading, () =>
        {
            _answers.Interactable = true;
            _answers.FadeTo(1, 0.2f).Unscaled();
        }, _answers).Unscaled();
    }

    private void OnAnyDown(PointerEvent pointer)
    {
        if (_comingIn is not { IsActive: true })
            return;
        pointer.PreventClick(); // also when it is held until the choices are there
        _comingIn.Restart();
    }

    /// <summary>Texts from the design data of the program's package, because the downloaded design data may be what is missing.</summary>
    private static Func<long, string>? TextsOfPackage()
    {
        try
        {
            ZentorDocument.Instance ??= Design.AllDataSheet.Parser.ParseFrom(
                File.ReadAllBytes(Path.Combine(Device.PackageFolder, "ZentorDocument")));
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
