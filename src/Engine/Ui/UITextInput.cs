using System.Globalization;
using System.Numerics;
using System.Text;

namespace Zentor.Engine;

/// <summary>One line that the player types into, through the system's own input method.</summary>
public sealed class UITextInput : UIControl, IPointerClick, IUpdated
{
    private static UITextInput? _focused;

    private string _text = "", _draft = "";
    private int _caret, _draftCaret;
    private bool _isMarked; // all of it; then there is no caret
    private bool _isTapped; // since it has the focus

    /// <summary>Raises <see cref="Changed"/>, also when code sets it, and only for another text.</summary>
    public string Text
    {
        get => _text;
        set => Set(value ?? "", value?.Length ?? 0);
    }

    /// <summary>Most characters as people count them: an accent belongs to its letter. 0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Tells what stands in the field, the letters of an unfinished word too.</summary>
    public TemplateEvent<string> Changed { get; } = new();

    /// <summary>Enter was pressed.</summary>
    public TemplateEvent<string> Submitted { get; } = new();

    /// <summary>The button that Enter presses, unless something lies over it.</summary>
    public UIButton? Confirms { get; set; }

    /// <summary>Shows the text. Its tags must be off.</summary>
    [FromTemplate]
    public UIText Label { get; set; } = null!;

    public UIText? Placeholder { get; set; }

    public UIGraphic? Caret { get; set; }

    /// <summary>
    /// Lies behind the text while all of it is marked, and behind the letters of an unfinished word.
    /// A field that has one marks its text with the focus, so that typing replaces it.
    /// </summary>
    public UIGraphic? Mark { get; set; }

    /// <summary>The picture while the player types.</summary>
    public Sprite? FocusSprite { get; set; }

    public bool IsFocused => _focused == this;

    /// <summary>The input that receives the keyboard.</summary>
    public static UITextInput? Focused => _focused.OrNone();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsInteractable)
            return;
        if (!IsFocused)
            Focus();
        if (_draft.Length > 0)
            return; // its word comes where it was begun
        // The first click leaves the text marked, and a double click marks it again. Any other sets the caret.
        _isMarked = pointer.IsSecond ? Mark != null && _text.Length > 0 : _isMarked && !_isTapped;
        _isTapped = true;

        float x = Label.Rect.ScreenToLocal(pointer.Position).X - Label.Rect.Area.Min.X;
        _caret = _text.Length;
        foreach (TextGlyph glyph in Label.Layout.Glyphs)
        {
            if (glyph.Advance == 0 || x >= glyph.X + glyph.Advance / 2)
                continue; // an accent has no room of its own
            _caret = Math.Min(glyph.Source, _text.Length);
            break;
        }

        ShowText();
    }

    /// <summary>
    /// Does nothing to a field that has the focus already: the player may be typing, and would write over the marked text.
    /// </summary>
    public void Focus()
    {
        if (IsFocused)
            return;
        Focused?.Unfocus();
        _focused = this;
        _caret = _text.Length;
        _isMarked = Mark != null && _text.Length > 0;
        _isTapped = false;
        ShowText();
    }

    public void Unfocus()
    {
        if (_focused != this)
            return;
        _focused = null;
        _isMarked = false;
        EndWord();
        ShowText();
    }

    public void Update()
    {
        if (!IsFocused)
            return;
        IReadOnlyList<InputEvent> events = Input.Events;
        for (int i = 0; i < events.Count && IsFocused; i++)
            Take(events[i]);
        if (!Device.HasFocus)
            EndWord();
        // Half a second seen, half a second not; a change of the picture only then.
        if (Caret is { } caret)
            caret.Enabled = Time.RealNow % 1 < 0.5 || events.Count > 0;
    }

    protected override void OnCreated()
    {
        Label.Tags = false;
        Label.Wrap = false;
        ShowText();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Pointers.AnyDown += ReleaseFocus;
    }

    protected override void OnDisabled()
    {
        Pointers.AnyDown -= ReleaseFocus;
        Unfocus();
        base.OnDisabled();
    }

    protected override void ShowState()
    {
        base.ShowState();
        if (IsFocused && FocusSprite != null && Image is { } image)
            image.StateSprite = FocusSprite;
    }

    private void ReleaseFocus(PointerEvent pointer)
    {
        for (SceneObject? at = pointer.Target; at != null; at = at.Parent)
            if (at == Object)
                return;
        Unfocus();
    }

    private void Take(InputEvent what)
    {
        switch (what)
        {
            case { Kind: InputKind.Text } or { Kind: InputKind.KeyDown, Key: Key.Paste }:
                Insert(what.Text);
                break;
            case { Kind: InputKind.Draft }:
                if (_isMarked && what.Text != "")
                    Set("", 0);
                _draft = what.Text;
                _draftCaret = Math.Clamp(what.Caret, 0, what.Text.Length);
                ShowText();
                Changed.Raise(Label.Text);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Backspace or Key.Delete } when _isMarked:
                Set("", 0);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Backspace } when _caret > 0:
                int before = Before(_caret);
                Set(_text.Remove(before, _caret - before), before);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Delete } when _caret < _text.Length:
                Set(_text.Remove(_caret, After(_caret) - _caret), _caret);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Left } when _isMarked:
                Set(_text, 0);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Right } when _isMarked:
                Set(_text, _text.Length);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Left } when _caret > 0:
                Set(_text, Before(_caret));
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Right } when _caret < _text.Length:
                Set(_text, After(_caret));
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Home }:
                Set(_text, 0);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.End }:
                Set(_text, _text.Length);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.Enter }:
                Unfocus();
                Submitted.Raise(_text);
                if (Confirms != null)
                    Press(Confirms.Object);
                break;
            case { Kind: InputKind.KeyDown, Key: Key.MarkAll } when Mark != null && _text.Length > 0:
                _isMarked = true;
                _isTapped = true; // only the mark that comes with the focus outlives a click
                ShowText();
                break;
        }
    }

    private static void Press(SceneObject button)
    {
        Vector3 centre = button.Rect.ToWorld(new Vector3(button.Rect.Area.Centre, 0));
        var place = new Vector2(centre.X, centre.Y);
        if (Pointers.ReceiverOf<IPointerClick>(Interface.Hit(place)?.Object) == button)
            Pointers.HandClick(button, new PointerEvent { Position = place, Target = button });
    }

    private void Insert(string typed)
    {
        string clean = string.Concat(typed.EnumerateRunes().Where(static rune => !Rune.IsControl(rune) && rune != Rune.ReplacementChar));
        if (clean.Length == 0)
            return;
        (string kept, int caret) = _isMarked ? ("", 0) : (_text, _caret);
        string before = VietnameseVowels.Join(kept[..caret] + clean);
        if (Limit > 0)
            before = Cut(before, Limit - Count(kept[caret..]));
        Set(before + kept[caret..], before.Length);
    }

    /// <summary>
    /// Keeps the letters of an unfinished word, which the input method forgets now. Vietnamese words are finished only by the next space.
    /// </summary>
    private void EndWord()
    {
        string word = _draft;
        _draft = "";
        _draftCaret = 0;
        Insert(word);
    }

    private void Set(string text, int caret)
    {
        if (Limit > 0)
            text = Cut(text, Limit);
        bool changed = text != _text;
        _text = text;
        _caret = Math.Clamp(caret, 0, text.Length);
        _isMarked = false;
        if (Object == null)
            return;
        ShowText();
        if (changed)
            Changed.Raise(text);
    }

    private void ShowText()
    {
        if (Label == null)
            return;
        Label.Text = _text.Insert(_caret, _draft);
        Placeholder?.Object.SetActive(_text.Length == 0 && !IsFocused);
        ShowState();
        if (Mark is { } mark)
        {
            (float from, float to) = _isMarked ? (0, Label.Layout.Size.X) : (EndOf(_caret), EndOf(_caret + _draft.Length));
            mark.Object.SetActive(_isMarked || _draft.Length > 0);
            mark.Rect.Position = InLabel(from - 4);
            mark.Rect.Size = new Vector2(to - from + 8, mark.Rect.Size.Y);
        }

        if (Caret is not { } caret)
            return;
        caret.Object.SetActive(IsFocused && !_isMarked);
        caret.Rect.Position = InLabel(EndOf(_caret + _draftCaret) + 1);
    }

    private Vector3 InLabel(float x) => Label.Rect.ToWorld(new Vector3(Label.Rect.Area.Min.X + x, Label.Rect.Area.Centre.Y, 0));

    /// <summary>Where the part before a character of the shown text ends.</summary>
    private float EndOf(int character)
    {
        float x = 0;
        foreach (TextGlyph glyph in Label.Layout.Glyphs)
            if (glyph.Source < character)
                x = glyph.X + glyph.Advance;
        return x;
    }

    private static int Count(string text) => new StringInfo(text).LengthInTextElements;

    private static string Cut(string text, int most) => Count(text) > most ? new StringInfo(text).SubstringByTextElements(0, most) : text;

    private int Before(int at) => StringInfo.ParseCombiningCharacters(_text).Last(start => start < at);

    private int After(int at) => at + StringInfo.GetNextTextElementLength(_text, at);
}
