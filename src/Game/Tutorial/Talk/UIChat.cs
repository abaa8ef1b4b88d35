using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>
/// A conversation above everything else: who speaks, what they say, where they are. Scripts lead it. All of it runs on real
/// time, as the game may stand still meanwhile.
/// </summary>
public sealed partial class UIChat : IMonoSingleton<UIChat>, IPointerClick
{
    private const long SkipTitle = 800000077, SkipMessage = 800000083;

    /// <summary>Seconds between two taps that count.</summary>
    private const double _clickThreshold = 0.3;

    /// <summary>They are read as fast as one Chinese character.</summary>
    private const int LettersPerCharacter = 3;

    private const char FirstChinese = '\u2E80';

    /// <summary>How long a line stands that goes on by itself: so much, and as long again as it took to write.</summary>
    private const double ReadingSeconds = 1.2, ReadingShare = 0.6;

    private const string AutoKey = "Chat.Auto";

    [FromTemplate] private readonly CanvasGroup canvasGroup = null!;
    [FromTemplate] private readonly CanvasGroup talkCanvasGroup = null!;
    [FromTemplate] private readonly SceneObject nameArea = null!;
    [FromTemplate] private readonly UIText nameText = null!;
    [FromTemplate] private readonly UIText contentText = null!;

    /// <summary>Has the whole line, unseen, to know its pages.</summary>
    [FromTemplate] private readonly UIText contentTextParser = null!;

    /// <summary>There is more.</summary>
    [FromTemplate] private readonly SceneObject nextHint = null!;

    [FromTemplate] private readonly SceneObject chatRect = null!;
    [FromTemplate] private readonly SoundClip? clickSound = null;
    [FromTemplate] private readonly SoundClip? _letterSound = null;

    /// <summary>Lit while lines go on by themselves.</summary>
    [FromTemplate] private readonly UIToggle _auto = null!;

    private int speed = 10;
    private int _lettersPerSound = 1;
    private int _currentPage;
    private int _totalPages = 1;
    private TypewriterEffect _writer = null!;
    private string _text = "";
    private double _nextClickAvailable;
    private bool _isChatFinished = true;
    private bool _waitingChat = true;
    private int _lettersHeard;
    private double _written; // when the page was complete
    private double _pageBegan;

    [FromTemplate] private readonly SceneObject _tools = null!;

    /// <summary>Whether there are buttons to hurry it. They are there again for the next conversation.</summary>
    public bool HasTools { get => _tools.ActiveSelf; set => _tools.SetActive(value); }

    /// <summary>Set by who shows a line that another one follows.</summary>
    public bool ShowNextHintWhenFinished { get; set; }

    /// <summary>The player has read the line to its end, or left the conversation.</summary>
    public bool IsChatFinished => _skip || !_waitingChat && _isChatFinished;

    /// <param name="speed">Chinese characters a second; 0 for all at once. Three Latin letters count as one, so that a line takes about as long in all languages.</param>
    public async Task Show(string text, int speed)
    {
        if (_skip)
            return;
        MakeRoom();
        Object.SetActive(true);
        chatRect.SetActive(true);
        _shade.SetActive(true);
        _auto.Object.SetActive(true);
        _text = text.Trim();
        fullScreenText.Alpha = _fullScreenShade.Alpha = 0;
        talkCanvasGroup.Alpha = 1;
        contentTextParser.Text = _text;
        contentText.Text = "";
        _currentPage = 0;
        _waitingChat = true;
        int conversation = _conversation;
        ShowMask(true);
        await EnterPlace();
        await FadeIn();
        await Wait.NextFrame(Destroyed);
        if (conversation != _conversation)
            return; // it is over already
        contentTextParser.Text = _text = KeepLines(contentTextParser);
        _totalPages = contentTextParser.PageCount;
        _lettersPerSound = LettersOf(contentTextParser);
        this.speed = speed * _lettersPerSound;
        ShowPage();
        AudioManager.PlaySound(clickSound);
        _isChatFinished = _waitingChat = false;
        _nextClickAvailable = Time.RealNow + _clickThreshold;
    }

    public void SetTalkingCharacter(int index, float animateTime, UIChatCharacter.Mood mood = UIChatCharacter.Mood.Calm)
    {
        if (_skip || GetCharacter(index) is not { } speaker)
            return;
        foreach (UIChatCharacter character in _characters.Values)
        {
            (character == speaker ? character.SetAsForground(animateTime) : character.SetAsBackground(animateTime)).Forget();
            character.Feel(character == speaker ? mood : UIChatCharacter.Mood.Calm);
        }

        nameArea.SetActive(speaker.Name.Length > 0);
        nameText.Text = speaker.Name;
    }

    /// <summary>Completes what is being written; then it goes on.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        _hurried = true;
        if (_waitingChat || _isChatFinished || Time.RealNow < _nextClickAvailable)
            return;
        _nextClickAvailable = Time.RealNow + _clickThreshold;
        if (!_writer.ShowFinish())
            GoOn();
    }

    public void SetNextHint(bool shown) => nextHint.SetActive(shown);

    /// <summary>There is another page, or whoever shows the line says that another one follows.</summary>
    [BoundInTemplate]
    public void CheckNextHint() => SetNextHint(_currentPage + 1 < _totalPages || ShowNextHintWhenFinished);

    /// <summary>Asks first.</summary>
    [BoundInTemplate]
    public async Task Skip()
    {
        int asked = _conversation;
        if (await MessageBox.Instance!.Show(SkipTitle, SkipMessage, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning) == MessageBox.UserSelection.Yes && asked == _conversation)
            _skip = _isChatFinished = true;
    }

    protected override void Init()
    {
        _writer = Object.GetOrAdd<TypewriterEffect>();
        _auto.SetWithoutEvent(SaveManager.GetBool(AutoKey));
        _auto.Changed.Add(on => SaveManager.SetBool(AutoKey, on));
        Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_waitingChat || _isChatFinished)
            return;
        if (!_writer.IsWriterFinish)
        {
            _written = Time.RealNow;
            if (contentText.Text.Length >= _lettersHeard + _lettersPerSound)
            {
                _lettersHeard = contentText.Text.Length;
                AudioManager.PlaySound(_letterSound);
            }
        }
        else if (_auto.IsOn && HasTools && Time.RealNow > _written + ReadingSeconds + (_written - _pageBegan) * ReadingShare && !MessageBox.Instance!.Object.ActiveSelf)
        {
            GoOn();
        }
    }

    /// <summary>The text with its lines broken where they are now: a half-written word doesn't jump to the next one.</summary>
    private static string KeepLines(UIText text)
    {
        string kept = text.Text;
        IReadOnlyList<TextLine> lines = text.Layout.Lines;
        for (int i = lines.Count - 2; i >= 0; i--)
            if (lines[i].Last > lines[i].First && text.Layout.Glyphs[lines[i].Last - 1].Source + 1 is var end && kept[end] != '\n' && kept[end - 1] != '\n')
                kept = kept.Insert(end, "\n");
        return kept;
    }

    /// <summary>How many letters are one character here: what most of the line is written in decides.</summary>
    private static int LettersOf(UIText text) =>
        2 * text.Layout.Glyphs.Count(glyph => text.Text[glyph.Source] >= FirstChinese) > text.Layout.Glyphs.Count ? 1 : LettersPerCharacter;

    private void GoOn()
    {
        if (++_currentPage < _totalPages)
            ShowPage();
        else
            _isChatFinished = true; // the line stays: whoever waits for it goes on
    }

    private void ShowPage()
    {
        CheckNextHint();
        _lettersHeard = 0;
        _pageBegan = _written = Time.RealNow;
        _writer.Show(contentText, _text, speed, contentTextParser, _currentPage);
    }
}
