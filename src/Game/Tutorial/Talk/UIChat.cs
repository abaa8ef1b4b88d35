using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>
/// A conversation above everything else, with people, texts and background. Guide scripts control it. It runs on real time, because the
/// game may be stopped meanwhile.
/// </summary>
public sealed partial class UIChat : IMonoSingleton<UIChat>, IPointerClick
{
    private const long SkipTitle = ZDefine.LOCALIZATION_MESSAGE_WINDOW_DEFAULT_TITLE, SkipMessage = ZDefine.LOCALIZATION_SKIP_CHAT;

    /// <summary>Seconds after a tap in which another one is ignored.</summary>
    private const double _clickThreshold = 0.3;

    /// <summary>Latin letters that are read as fast as one Chinese character.</summary>
    private const int LettersPerCharacter = 3;

    private const char FirstChinese = '\u2E80';

    /// <summary>Time after which a line goes on by itself: these seconds, plus this share of the time that it took to write.</summary>
    private const double ReadingSeconds = 1.2, ReadingShare = 0.6;

    private const string AutoKey = "Chat.Auto";

    [FromTemplate] private readonly CanvasGroup canvasGroup = null!;
    [FromTemplate] private readonly CanvasGroup talkCanvasGroup = null!;
    [FromTemplate] private readonly SceneObject nameArea = null!;
    [FromTemplate] private readonly UIText nameText = null!;
    [FromTemplate] private readonly UIText contentText = null!;

    /// <summary>A hidden text with the whole line, from which the pages are calculated.</summary>
    [FromTemplate] private readonly UIText contentTextParser = null!;

    /// <summary>Sign that more text follows.</summary>
    [FromTemplate] private readonly SceneObject nextHint = null!;

    [FromTemplate] private readonly SceneObject chatRect = null!;
    [FromTemplate] private readonly SoundClip? clickSound = null;
    [FromTemplate] private readonly SoundClip? _letterSound = null;

    /// <summary>Switch for lines that go on by themselves.</summary>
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
    private double _written; // when the page was written completely
    private double _pageBegan;

    [FromTemplate] private readonly SceneObject _tools = null!;

    /// <summary>True when the buttons for skipping and automatic play are shown. Each conversation starts with them.</summary>
    public bool HasTools { get => _tools.ActiveSelf; set => _tools.SetActive(value); }

    /// <summary>True while the player is asked something, and the conversation waits.</summary>
    private static bool IsAsking => MessageBox.Instance is { Object.ActiveSelf: true };

    /// <summary>True when another line follows this one.</summary>
    public bool ShowNextHintWhenFinished { get; set; }

    /// <summary>True until the conversation that the player skips has ended.</summary>
    public bool IsSkipped => _skip;

    /// <summary>True when the player has read the line to its end, or has skipped the conversation.</summary>
    public bool IsChatFinished => _skip || !_waitingChat && _isChatFinished;

    /// <param name="speed">Chinese characters a second; 0 shows all at once. Three Latin letters count as one, so that a line takes about
    /// as long in all languages.</param>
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
            return; // the conversation has ended meanwhile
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

    /// <summary>Shows the whole page; when it is already complete, goes on.</summary>
    public void OnPointerClick(PointerEvent pointer) => Hurry();

    public void SetNextHint(bool shown) => nextHint.SetActive(shown);

    /// <summary>Shows the sign if there is another page or another line.</summary>
    [BoundInTemplate]
    public void CheckNextHint() => SetNextHint(_currentPage + 1 < _totalPages || ShowNextHintWhenFinished);

    /// <summary>Skips the conversation, after a question.</summary>
    [BoundInTemplate]
    public async Task Skip()
    {
        if (_leaves)
            return;
        int asked = _conversation;
        MessageBox.UserSelection answer =
            await MessageBox.Instance!.Show(SkipTitle, SkipMessage, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning);
        if (answer == MessageBox.UserSelection.Yes && asked == _conversation)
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
        if (Input.WentDown(Key.Escape) && !IsAsking)
            GoBack();
        bool goesOn = _auto.IsOn && HasTools && !IsAsking;
        Graphics.IsWatched |= goesOn;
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
        else if (goesOn && Time.RealNow > _written + ReadingSeconds + (_written - _pageBegan) * ReadingShare)
        {
            GoOn();
        }
    }

    /// <summary>A short talk can't be skipped, so Escape does there what a tap does.</summary>
    private void GoBack()
    {
        if (HasTools)
            Skip().Forget();
        else
            Hurry();
    }

    private void Hurry()
    {
        _hurried = true;
        if (_waitingChat || _isChatFinished || Time.RealNow < _nextClickAvailable)
            return;
        _nextClickAvailable = Time.RealNow + _clickThreshold;
        if (!_writer.ShowFinish())
            GoOn();
    }

    /// <summary>Inserts line breaks where the lines break now, so that a word doesn't jump to the next line while it is written.</summary>
    private static string KeepLines(UIText text)
    {
        string kept = text.Text;
        IReadOnlyList<TextLine> lines = text.Layout.Lines;
        for (int i = lines.Count - 2; i >= 0; i--)
            if (lines[i].Last > lines[i].First && text.Layout.Glyphs[lines[i].Last - 1].Source + 1 is var end
                && kept[end] != '\n' && kept[end - 1] != '\n')
            {
                kept = kept.Insert(end, "\n");
            }

        return kept;
    }

    /// <summary>Letters for one character: 1 when more than half of the text is Chinese, otherwise 3.</summary>
    private static int LettersOf(UIText text) =>
        2 * text.Layout.Glyphs.Count(glyph => text.Text[glyph.Source] >= FirstChinese) > text.Layout.Glyphs.Count ? 1 : LettersPerCharacter;

    private void GoOn()
    {
        if (++_currentPage < _totalPages)
            ShowPage();
        else
            _isChatFinished = true; // the line stays visible until the script shows the next one
    }

    private void ShowPage()
    {
        CheckNextHint();
        _lettersHeard = 0;
        _pageBegan = _written = Time.RealNow;
        _writer.Show(contentText, _text, speed, contentTextParser, _currentPage);
    }
}
