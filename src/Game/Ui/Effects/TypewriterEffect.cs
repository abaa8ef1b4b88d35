using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Writes a text character by character. A content in pages needs a second text that was laid out as a whole.</summary>
public sealed class TypewriterEffect : Component, IUpdateHandler
{
    private const int OwnTextRate = 10;

    [FromTemplate(Optional = true)] private UIText? m_ContentText = null;

    /// <summary>Characters a second of real time; 0 shows all at once.</summary>
    [FromTemplate] private int _CharsPerSecond = 1;

    private string _ContentString = "";
    private float _CurrCharPos = -1;
    private bool _IsActive;
    private double _LastRealTime;
    private bool _IsWriterFinish;

    /// <summary>Index in the content of each character on the page. Null when the content has no pages.</summary>
    private int[]? _ContentTextInfo;

    private int _rawStartIndex;
    private int _length;

    public bool IsWriterFinish => _IsWriterFinish;

    /// <param name="contentString">May hold tags.</param>
    /// <param name="textInfo">A text that shows the whole content in pages; null for one without pages.</param>
    public void Show(UIText text, string contentString, int writerSecond, UIText? textInfo, int page)
    {
        m_ContentText = text;
        text.Text = "";
        text.Whole = textInfo == null ? contentString : "";
        _ContentString = contentString;
        _ContentTextInfo = null;
        _rawStartIndex = 0;
        _length = contentString.Length;
        _IsActive = false;
        _IsWriterFinish = true;
        if (contentString.Length == 0)
            return;
        _CharsPerSecond = writerSecond;
        if (textInfo != null)
        {
            (int first, int last) = textInfo.RangeOfPage(page);
            _ContentTextInfo = [.. textInfo.Layout.Glyphs.Select(glyph => glyph.Source).Where(source => source >= first && source <= last)];
            _length = _ContentTextInfo.Length;
            _rawStartIndex = page == 0 ? 0 : first;
            if (_length == 0)
                return;
        }

        StartWriter();
    }

    public void StartWriter()
    {
        _CurrCharPos = -1;
        _LastRealTime = Time.RealNow;
        _IsActive = true;
        _IsWriterFinish = false;
    }

    /// <summary>Stops writing and shows the whole text.</summary>
    public void ResetWriter()
    {
        _IsActive = false;
        _CurrCharPos = -1;
        if (m_ContentText != null)
        {
            m_ContentText.Text = GetString(_length);
            m_ContentText.Whole = "";
        }

        _ContentTextInfo = null;
    }

    /// <summary>Shows the whole text. False when it was finished already: then the tap can go on to the next line.</summary>
    public bool ShowFinish()
    {
        if (_IsWriterFinish)
            return false;
        ResetWriter();
        return _IsWriterFinish = true;
    }

    /// <summary>The text up to a character, counted from 0.</summary>
    public string GetString(int index)
    {
        int last = index < _length ? index : _length - 1;
        if (_ContentTextInfo == null)
            return _ContentString[..Math.Clamp(last + 1, 0, _ContentString.Length)];
        if (last < 0 || last >= _ContentTextInfo.Length || _ContentTextInfo[last] >= _ContentString.Length)
        {
            Log.Error(
                $"[TypeWriterEffect] index out of bound: Str={_ContentString} Length={_length}StartIndex={_rawStartIndex} Index={index}");
            return _ContentString;
        }

        return _ContentString[_rawStartIndex..(_ContentTextInfo[last] + 1)];
    }

    public int GetStartIndex() => _ContentTextInfo?.FirstOrDefault() ?? 0;

    public int GetEndIndex() => _ContentTextInfo?.LastOrDefault() ?? _length - 1;

    public void OnUpdateManaged()
    {
        if (!_IsActive)
            return;
        if (_CharsPerSecond != 0)
        {
            _CurrCharPos += (float)(Time.RealNow - _LastRealTime) * _CharsPerSecond;
            _LastRealTime = Time.RealNow;
            int written = (int)MathF.Ceiling(_CurrCharPos);
            if (written < _length)
            {
                if (written >= 0 && m_ContentText != null)
                    m_ContentText.Text = GetString(written);
                return;
            }
        }

        if (_IsWriterFinish)
            return;
        ResetWriter();
        _IsWriterFinish = true;
    }

    protected override void OnCreated()
    {
        if (m_ContentText is { } own && _ContentString.Length == 0)
            Show(own, own.Text, OwnTextRate, null, 0);
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
