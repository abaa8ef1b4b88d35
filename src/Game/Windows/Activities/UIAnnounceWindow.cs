/*
 * Downloads pages of plain text and builds the window's content from them, one copied sample for
 * each line. Opening visits the first page, a tapped link visits another, and GoBack drops the top
 * of the stack and reads the page beneath again. All three end in Read, which clears the old
 * lines, requests the text and hands it to Show. The stack must be changed before Read is called,
 * because Read compares its page with the top to decide whether the answer is still wanted.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Shows announcements. A page is plain text: a line that starts with # is a heading, a line like [words](page) is a link to another page
/// or to a web address, and all others are paragraphs.
/// </summary>
public sealed class UIAnnounceWindow : UIGenericWindow
{
    private const string FirstPage = "first";
    private const long NoNews = 810021060;

    /// <summary>Lines and letters of the longest page. A longer text isn't one.</summary>
    private const int MostLines = 200, MostLetters = 10_000;

    [FromTemplate] private readonly UIButton _closeButton = null!;
    [FromTemplate] private readonly UIScrollView _scroll = null!;
    [FromTemplate] private readonly SceneObject _loading = null!;

    // Hidden samples, copied for each line.
    [FromTemplate] private readonly UIText _heading = null!;
    [FromTemplate] private readonly UIText _paragraph = null!;
    [FromTemplate] private readonly UIButton _link = null!;

    /// <summary>
    /// The top is the page being shown or loaded, and the bottom is the first page.
    /// </summary>
    private readonly Stack<string> _visited = [];
    /// <summary>
    /// Copies made for the current page; Clear destroys them before the next page is read.
    /// </summary>
    private readonly List<SceneObject> _lines = [];

    /// <summary>Goes back one page; on the first one it closes the window.</summary>
    public override Task GoBack()
    {
        if (_visited.Count < 2)
            return Close();
        // Removes the current page and only peeks at the one beneath. Going through Visit would
        // push that page a second time, and the next GoBack would show it again.
        _visited.Pop();
        return Read(_visited.Peek());
    }

    protected override void OnWindowAwake()
    {
        _closeButton.Click.Add(GoBack);
        GameEventManager.RegisterEvent(EGameEvent.WINDOW_OPENED, args =>
        {
            if (IsRunning
                && args is ZentorEventWindowOpenedArgs { WindowName: nameof(UIMallGeneralContentWindow) or ZDefine.WINDOW_ENERGY_CHARGING })
            {
                Close().Forget();
            }
        }, this);
    }

    protected override void OnWindowDestroy() => GameEventManager.UnregisterEvent(this);

    protected override void OnOpening()
    {
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Announcement);
        UIWindowManager.Instance?.CloseAllWindows(includeSceneWindow: false, WindowName).Forget();
        Visit(FirstPage).Forget(); // already now, or an empty paper would come in
    }

    /// <summary>
    /// With an empty stack, an answer that arrives after closing is dropped in Read.
    /// </summary>
    protected override void OnClosed() => _visited.Clear();

    private static string AddressOf(string page)
    {
        string first = Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.AnnounceUrl ?? "";
        first = first.Replace("{0}", LocalizationManager.CurrentLanguage, StringComparison.Ordinal)
            .Replace("{1}", Device.Version, StringComparison.Ordinal);
        // Another page takes the place of whatever follows the last slash: with
        // "news/en/index.txt", the page "rules" becomes "news/en/rules". Escaping keeps a space or
        // a question mark part of the name. An empty setting stays empty, and Read then sends no
        // request.
        return page == FirstPage || first.Length == 0 ? first : first[..(first.LastIndexOf('/') + 1)] + Uri.EscapeDataString(page);
    }

    private Task Visit(string page)
    {
        _visited.Push(page);
        return Read(page);
    }

    private async Task Read(string page)
    {
        Clear();
        _loading.SetActive(true);
        string text = "";
        if (AddressOf(page) is { Length: > 0 } address)
        {
            using WebRequest request = WebRequest.Get(address);
            // A failed request leaves the text empty, so it ends in the same "no news" text as an
            // empty page or a missing address.
            if (await request.Send(Disabled) == WebResult.Success)
                text = request.Text;
            else
                Log.Warning($"no news from {address}: {(request.Error.Length > 0 ? request.Error : request.StatusCode)}");
        }

        // The count is tested first because Peek throws on an empty stack.
        if (_visited.Count == 0 || _visited.Peek() != page)
            return; // the player has opened another page meanwhile
        _loading.SetActive(false);
        Show(text.Length > 0 ? text : LocalizationManager.Get(NoNews));
        _scroll.VerticalPosition = 1;
    }

    private void Show(string page)
    {
        page = page[..Math.Min(page.Length, MostLetters)];
        // Blank lines are removed before the limit is applied, so they don't use it up, and each
        // remaining line has a first and a last letter to test. The text was cut by letters
        // before, so its last line can be incomplete; a link that lost its closing bracket appears
        // as a paragraph.
        foreach (string line in page.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Take(MostLines))
        {
            // For "[Rules](rules)" the middle is 6, so the words are letters 1 to 5 and the target
            // starts at 8, without the last bracket. A line that only resembles a link falls
            // through to a paragraph.
            if (line[0] == '#')
                Add(_heading, line.TrimStart('#', ' '));
            else if (line[0] == '[' && line[^1] == ')' && line.IndexOf("](", StringComparison.Ordinal) is > 0 and var middle)
                AddLink(line[1..middle], line[(middle + 2)..^1]);
            else
                Add(_paragraph, line);
        }
    }

    private void Add(UIText template, string text)
    {
        SceneObject copy = template.Object.Copy();
        copy.Get<UIText>()!.Text = text;
        copy.SetActive(true);
        _lines.Add(copy);
    }

    private void AddLink(string words, string to)
    {
        SceneObject copy = _link.Object.Copy();
        copy.SetActive(true);
        copy.GetBelow<UIText>()!.Text = words;
        copy.Get<UIButton>()!.Click.Add(() => Follow(to));
        _lines.Add(copy);
    }

    private Task Follow(string to)
    {
        // The colon alone tells a web address from a page name, so names of pages must not contain
        // one.
        if (!to.Contains(':', StringComparison.Ordinal))
            return Visit(to);
        Browser.Open(to);
        return Task.CompletedTask;
    }

    private void Clear()
    {
        foreach (SceneObject line in _lines)
            line.Destroy();
        _lines.Clear();
    }
}
