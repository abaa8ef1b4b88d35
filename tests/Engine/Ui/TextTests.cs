/*
 * Checks how text is broken into lines, spaced, paged, shrunk and matched with fonts. Many tests
 * ask for the font family "none", where widths follow from the number of characters; others load
 * real fonts and measure them. Expected lines are written with "/" at each break, and Shown turns
 * a range of glyphs back into text for the comparison. The list of Chinese words and the font
 * language are static, so what a test puts there lasts until it is changed again.
 */
namespace Zentor.Engine.Tests;

public sealed class TextTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    /// <summary>Without fonts every character is half as wide as high: ten to a line here.</summary>
    [Theory]
    [InlineData("one two three four", "one two /three four")]
    [InlineData("wing-commander", "wing-/commander")]
    [InlineData("one two 1-3 four", "one two /1-3 four")] // a stage's number
    [InlineData("incomprehensible", "incomprehe/nsible")]
    [InlineData("你好世界你好世界你好，再见", "你好世界你好世界你/好，再见")] // no line begins with a comma
    [InlineData("你好世界你好世界你好：再见", "你好世界你好世界你/好：再见")]
    [InlineData("你好世界你好世界你5级", "你好世界你好世界你/5级")] // a number stays on the line of its unit
    [InlineData("你好世界你好你好 5 級", "你好世界你好你好 /5 級")]
    [InlineData("声望够了点头像晋升军衔。", "声望够了点头像晋升/军衔。")] // no 衔 alone
    [InlineData("他说“你好世界你好”吧", "他说“你好世界你好”/吧")]
    [InlineData("你好世界你好世界你好的世界你好", "你好世界你好世界你/好的世界你好")] // 的 ends a word
    [InlineData("a\nb<br>c", "a/b/c")]
    [InlineData("<color=#ff0000>red</color> <size=200%>huge</size>", "red /huge")]
    [InlineData("a <b c> d <size=x>", "a <b c> d /<size=x>")] // an unknown tag is shown as text
    public void Lines_break_where_readers_expect_it(string text, string expected)
    {
        // The width of 100 holds ten characters of 10. A size of 200% doubles them: "red " takes
        // 40 and "huge" 80, together 120, so the line breaks between them.
        var layout = new TextLayout();
        layout.Set(text, tags: true, capitals: false, Fonts.Get("none"), 20, 1, 100);
        // A space at a break stays at the end of its line. A line break or <br> leaves no glyph
        // behind, so "a/b/c" shows the letters alone.
        Assert.Equal(expected, string.Join("/", layout.Lines.Select(line => Shown(layout, line.First, line.Last))));
    }

    [Fact]
    public void No_line_ends_within_a_known_word()
    {
        // Width 80 holds eight characters, which would end the first line after 办公 and tear 办公室.
        // The longer word must win over the shorter one within it, and be found although a colour
        // tag lies between its characters.
        ChineseWords.Add("办公 办公室 从不");
        var layout = new TextLayout();
        layout.Set("间从不下班的<color=#fff>办</color>公室，对。", tags: true, capitals: false, Fonts.Get("none"), 20, 1, 80);
        // The words are static and would change the line breaks of other tests.
        ChineseWords.Clear();
        Assert.Equal("间从不下班的/办公室，对。", string.Join("/", layout.Lines.Select(line => Shown(layout, line.First, line.Last))));
    }

    [Theory]
    [InlineData("升到5级", "升到 5 级")]
    [InlineData("满级S的", "满级 S 的")]
    [InlineData("3/10", "3 / 10")]
    [InlineData("840/ 1100", "840 / 1100")]
    [InlineData("多<color=#fff>20%</color>的", "多 20% 的")]
    public void Figures_stand_equally_far_from_Chinese_characters_with_and_without_a_space(string without, string with)
    {
        Assert.Equal(WidthOf(with), WidthOf(without), 0.01f);
        // Equal widths alone could also mean no gap in either text. The total must therefore
        // exceed the bare characters, 40 for "升到 5 级".
        Assert.True(WidthOf(without) > with.Count(character => character != ' ') * 10);

        static float WidthOf(string text)
        {
            var layout = new TextLayout();
            // Unlimited width keeps the text on one line, so Size.X is the width of all of it.
            layout.Set(text, tags: true, capitals: false, Fonts.Get("none"), 20, 1, float.PositiveInfinity);
            return layout.Size.X;
        }
    }

    [Theory]
    [InlineData("one two three for", "one two /three for")] // not "one two three /for"
    [InlineData("Fountain Pen", "Fountain /Pen")] // not "Founta/in Pen", equally long as that is
    public void Centred_lines_are_about_equally_long(string text, string expected)
    {
        // The box is 5 narrower than the whole text, so the text just fails to fit on one line.
        // "one two three for" has 17 characters and gets 165, which would hold everything but the
        // last letter.
        UIText centred = new Template("t",
            $"<Text fontSize=\"20\" align=\"Centre\" wrap=\"true\" size=\"{text.Length * 10 - 5} 60\" text=\"{text}\"/>")
            .Instantiate<UIText>();
        Assert.Equal(expected, string.Join("/", centred.Layout.Lines.Select(line => Shown(centred.Layout, line.First, line.Last))));
    }

    [Theory]
    [InlineData("Left", "每天日落，/宵禁开始。")] // not "每天日落，宵禁/开始。"
    [InlineData("Centre", "每天日落，/宵禁开始。")]
    [InlineData("Centre", "鸦巢牌 /顺滑供弹机")] // not "鸦巢牌 顺/滑供弹机"
    [InlineData("Centre", "磨盘 /导弹改装件")] // a short line, but the gap is meant
    public void Chinese_lines_rather_end_with_a_comma_or_a_gap(string align, string expected)
    {
        // The text is the expected result without its "/", so each case states only where the
        // break belongs.
        UIText text = new Template("t",
            $"<Text fontSize=\"20\" align=\"{align}\" wrap=\"true\" size=\"66 60\" text=\"{expected.Replace("/", "")}\"/>")
            .Instantiate<UIText>();
        Assert.Equal(expected, string.Join("/", text.Layout.Lines.Select(line => Shown(text.Layout, line.First, line.Last))));
    }

    [Theory]
    [InlineData("Centre", "都给你，收下吗？签收后移出信箱。", "都给你，收下吗？/签收后移出信箱。")] // equally long lines would tear 签收
    [InlineData("Centre", "有体力和时间。晚上会上岸，有光。", "有体力和时间。/晚上会上岸，有光。")] // no crumb of 有光
    [InlineData("Left", "仗就打完了。剩下的也交给我吧。", "仗就打完了。/剩下的也交给我吧。")] // no crumb of 吧
    [InlineData("Left", "再飞一次吧，可以拿满 S，等级", "再飞一次吧，/可以拿满 S，等级")]
    public void Lines_end_early_where_a_phrase_would_tear(string align, string words, string expected)
    {
        // About twelve characters fit into 120, but in these cases the first line ends sooner, at
        // a punctuation mark, rather than being filled.
        UIText text = new Template("t", $"<Text fontSize=\"20\" align=\"{align}\" wrap=\"true\" size=\"120 60\" text=\"{words}\"/>")
            .Instantiate<UIText>();
        Assert.Equal(expected, string.Join("/", text.Layout.Lines.Select(line => Shown(text.Layout, line.First, line.Last))));
    }

    [Fact]
    public void Names_from_players_are_shown_as_they_were_typed()
    {
        var layout = new TextLayout();
        layout.Set("<color=#ff0000>me", tags: false, capitals: false, Fonts.Get("none"), 20, 1, 1000);
        // The range covers all glyphs, so a tag that was swallowed would show as missing text.
        Assert.Equal("<color=#ff0000>me", Shown(layout, 0, layout.Glyphs.Count));
        Assert.All(layout.Glyphs, glyph => Assert.Null(glyph.Colour));
    }

    [Fact]
    public void Long_texts_come_in_pages_and_tight_ones_get_smaller()
    {
        // At line height 1 the box of 40 holds two lines of 20, so three words of ten letters need
        // two pages. The tag is escaped for the XML and reaches the text as <color=#fff>.
        UIText text = new Template("t",
            "<Text fontSize=\"20\" lineHeight=\"1\" size=\"100 40\" paged=\"true\" text=\"&lt;color=#fff&gt;aaaaaaaaaa bbbbbbbbbb cccccccccc\"/>")
            .Instantiate<UIText>();
        Assert.Equal(2, text.PageCount);
        // Ranges count characters of Text, tags included: the tag takes 12, and the b's end at 12
        // + 10 + 1 + 10 = 33.
        Assert.Equal((12, 33), text.RangeOfPage(0));
        Assert.Equal('c', text.Text[text.RangeOfPage(1).First]);

        // Without pages all three lines have to fit into the height of 40, so the size must fall
        // below 20, though not under the smallest size of 8.
        text.Paged = false;
        text.SmallestSize = 8;
        Assert.InRange(text.Layout.Size.Y, 20, 40);
        Assert.InRange(text.Layout.Glyphs[0].Size, 8, 19);

        // One line at line height 1.5 is 30 high, more than the box's 25, and still must not
        // shrink the text.
        text = new Template("t", "<Text fontSize=\"20\" lineHeight=\"1.5\" smallestSize=\"8\" size=\"100 25\" text=\"aaa\"/>")
            .Instantiate<UIText>();
        Assert.Equal(20, text.ShownSize); // its letters fit, though the next line would begin below
    }

    [Fact]
    public void Fonts_are_measured_from_their_tables_and_fill_in_for_each_other()
    {
        FontFace latin = TestFonts.Load("Rajdhani-Bold"), others = TestFonts.Load("NotoSans-Bold"),
            simplified = TestFonts.Load("NotoSansSC-Bold"), traditional = TestFonts.Load("NotoSansTC-Bold");
        Assert.True(latin.Has('A') && !latin.Has('战') && simplified.Has('战'));
        // Advances are fractions of the font size, and a Chinese character is as wide as the size
        // itself.
        Assert.Equal(1, simplified.Advance('战'));
        Assert.Equal(simplified.Advance('0'), simplified.Advance('1')); // counters don't tremble
        Assert.InRange(latin.Advance('W') / latin.Advance('i'), 2, 5);
        Assert.InRange(latin.CapHeight, 0.6f, 0.75f);

        // The order of the faces decides when several have a letter, but language and kind of mark
        // can overrule it, as the checks below show. The factor 0.8 shrinks a face within the
        // family.
        var family = new FontFamily("title", [new(latin), new(others), new(traditional, 0.8f, "zh_tw"), new(simplified, 0.8f)]);
        Assert.Same(latin, family.Find('A')!.Face);
        Assert.Same(simplified, family.Find('机')!.Face);
        Assert.All("АндрійΓιώργοςȚỄҚ", letter => Assert.Same(others, family.Find(letter)!.Face));
        Assert.Same(others, new FontFamily("small", [new(simplified), new(others)]).Find('\u0301')!.Face); // an accent behind its letter
        // Find reads the language at each call, so the same family answers differently from here
        // on.
        Fonts.Language = "zh_tw";
        Assert.Same(traditional, family.Find('機')!.Face);
        Assert.All("“‧", mark => Assert.Same(traditional, family.Find(mark)!.Face)); // the Latin ones are too narrow
        Fonts.Language = "en_us";
        Assert.Same(latin, family.Find('“')!.Face);
        Assert.Same(others, new FontFamily("small", [new(simplified), new(others)]).Find('’')!.Face); // as in "Käpt’n"
        var layout = new TextLayout();
        layout.Set("A机", tags: false, capitals: false, family, 50, 1, 1000);
        // Size 50 times the face's factor 0.8 times an advance of 1.
        Assert.Equal(40, layout.Glyphs[1].Advance);
    }

    /// <summary>
    /// The font has none of these letters. Code points that form one letter together give one mark,
    /// combining signs that are missing from the font vanish, and two separate letters give two
    /// marks.
    /// </summary>
    [Theory]
    [InlineData("a\u1100\u1161\u11A8b", "a?b")] // Korean, in three parts
    [InlineData("\U0001F44B\U0001F3FDb", "?b")] // a hand and its colour
    [InlineData("a\u20D0\u20D1b", "ab")]
    [InlineData("\u0E04\u0E04", "??")]
    public void A_letter_that_no_font_has_is_one_question_mark(string text, string expected)
    {
        var layout = new TextLayout();
        layout.Set(text, tags: false, capitals: false, new FontFamily("one", [new(TestFonts.Load("Rajdhani-Bold"))]), 20, 1, 1000);
        Assert.Equal(expected, string.Concat(layout.Glyphs.Select(glyph => (char)glyph.Code)));
    }

    [Theory]
    [InlineData("NotoSansSC-Bold", "“升级”", 3)] // flush with the lines above and below
    [InlineData("NotoSansSC-Bold", "点“升级”。不疼", 7.5f)] // no hole behind the quotation
    [InlineData("NotoSansTC-Bold", "點「升級」。不痛", 7.5f)]
    [InlineData("NotoSansTC-Bold", "不痛。」", 3.5f)] // in Taiwan a full stop stands in the middle of its room
    public void Chinese_marks_take_no_more_room_than_they_need(string font, string text, float characters)
    {
        // At size 10 a full character takes 10. The first text has two characters and two
        // quotation marks that take half their room each, 2 + 0.5 + 0.5 = 3, so it is 30 wide.
        var layout = new TextLayout();
        layout.Set(text, tags: false, capitals: false, new FontFamily("one", [new(TestFonts.Load(font))]), 10, 1, 1000);
        Assert.Equal(characters * 10, layout.Size.X);
    }

    [Theory]
    [InlineData("a/ bcd", 50)]
    [InlineData("a / bcd", 70)]
    [InlineData("/7a/b8/", 70)] // a path
    public void A_slash_has_room_on_both_sides_or_on_none(string text, float width)
    {
        // In "a/ bcd" nothing stands between a and the slash, so the space behind it is dropped
        // and five characters of 10 remain. "a / bcd" keeps both spaces and is 70 wide.
        var layout = new TextLayout();
        layout.Set(text, tags: false, capitals: false, Fonts.Get("none"), 20, 1, 1000);
        Assert.Equal(width, layout.Size.X);
    }

    [Fact]
    public void Damaged_fonts_are_refused_or_measured_wrongly_and_nothing_worse()
    {
        byte[] file = File.ReadAllBytes(TestFonts.PathOf("Rajdhani-Bold"));
        // A fixed seed repeats the same damage on each run, so a failure can be reproduced.
        var random = new Random(5);
        for (int round = 0; round < 200; round++)
        {
            // Even rounds take the whole file, odd ones cut it at a random length. The range makes
            // a new array, so the damage of one round doesn't carry over to the next.
            byte[] bad = file[..(round % 2 == 0 ? file.Length : random.Next(file.Length))];
            for (int i = 0; i < 40; i++)
                bad[random.Next(Math.Min(bad.Length, 2000))] = (byte)random.Next(256);
            // Only InvalidDataException counts as a refusal. Another exception, such as an index
            // out of range, gets past the catch and fails the test, while a wrong width is
            // accepted.
            try
            {
                var face = new FontFace("bad", bad);
                _ = face.Has('A') ? face.Advance('A') : face.Advance('机');
            }
            catch (InvalidDataException)
            {
            }
        }
    }

    /// <summary>
    /// The glyph at last is not included. Codes are whole code points, which may need two chars,
    /// hence the conversion instead of a cast.
    /// </summary>
    private static string Shown(TextLayout layout, int first, int last) =>
        string.Concat(layout.Glyphs.Skip(first).Take(last - first).Select(glyph => char.ConvertFromUtf32(glyph.Code)));
}
