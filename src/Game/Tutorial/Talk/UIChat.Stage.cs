using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

// People, background and texts of a conversation, and how they appear and disappear. While the player skips a conversation nothing new
// appears.
public sealed partial class UIChat
{
    private const string Character = "ui/UIChatCharacter";
    private const float Dim = 0.5f;

    [FromTemplate] private readonly UIImage mask = null!;

    /// <summary>Darkens the lower part of the picture, behind people and texts.</summary>
    [FromTemplate] private readonly SceneObject _shade = null!;

    [FromTemplate] private readonly UIRawImage background = null!;

    /// <summary>The next background picture, while it fades in.</summary>
    [FromTemplate] private readonly UIRawImage backgroundEffect = null!;

    [FromTemplate] private readonly RectTransform characterRoot = null!;
    [FromTemplate] private readonly UIImage imageSample = null!;
    [FromTemplate] private readonly UIText fullScreenText = null!;

    /// <summary>Darkens the picture behind a text alone on the screen: a bright sky would hide it.</summary>
    [FromTemplate] private readonly UIImage _fullScreenShade = null!;

    /// <summary>Hint that a tap goes on.</summary>
    [FromTemplate] private readonly SceneObject _fullScreenNext = null!;

    private readonly Dictionary<int, UIChatCharacter> _characters = [];
    private readonly Dictionary<int, UIImage> _images = [];
    private bool _skip;
    private int _conversation;
    private bool _leaves; // true while the conversation fades out
    private bool _hurried; // true after a tap: a text alone on the screen goes on

    private static float FadeSeconds => GameTools.GetConfiguration<GameConfiguration>()!.chatFadeInOutDuration;

    /// <summary>The person with that number. Null, with an error in the log, when there is none.</summary>
    public UIChatCharacter? GetCharacter(int index) => _skip ? null : Find(_characters, index, "Character");

    public UIImage? GetImage(int index) => _skip ? null : Find(_images, index, "Image");

    /// <summary>Adds a person. One that had the number before is replaced.</summary>
    public async Task<UIChatCharacter?> CreateCharacter(int index)
    {
        if (_skip)
            return null;
        MakeRoom();
        RemoveCharacter(index);
        if (await CreateCharacter() is not { } made)
            return null;
        made.Object.Name = $"Char {index}";
        return _characters[index] = made;
    }

    /// <summary>Creates a person without a number. The caller removes them. Null when the conversation has ended meanwhile.</summary>
    public async Task<UIChatCharacter?> CreateCharacter()
    {
        int conversation = _conversation;
        Template template = await ResourceBundle.LoadAsync<Template>(Character)
            ?? throw new AssetBundleLoaderException($"There is no {Character}");
        return _skip || conversation != _conversation ? null : template.Instantiate<UIChatCharacter>(characterRoot.Object);
    }

    public async Task AddCharacter(int index, CharacterType type, string name, Sprite? sprite) =>
        (await CreateCharacter(index))?.Setup(type, name, sprite);

    public async Task AddCharacter(int index, CharacterType type, string name, Template? portrait) =>
        (await CreateCharacter(index))?.Setup(type, name, portrait);

    public void RemoveCharacter(int index)
    {
        if (!_skip && _characters.Remove(index, out UIChatCharacter? character))
            GameTools.Destroy(character.Object);
    }

    public void SetCharacterActive(int index, bool active) => GetCharacter(index)?.Object.SetActive(active);

    public Task FlipCharacter(int index, float time) => GetCharacter(index)?.Flip(time) ?? Task.CompletedTask;

    public Task SetCharacterPosition(int index, Vector2 position, float time) =>
        GetCharacter(index)?.SetPosition(position, time) ?? Task.CompletedTask;

    public Task AddCharacterPosition(int index, Vector2 position, float time) =>
        GetCharacter(index)?.AddPosition(position, time) ?? Task.CompletedTask;

    public Task SetCharacterAlpha(int index, float alpha, float time) => GetCharacter(index)?.SetAlpha(alpha, time) ?? Task.CompletedTask;

    /// <summary>Adds a separate picture in front of the people.</summary>
    public UIImage? AddImage(int index, Sprite? sprite)
    {
        if (CreateImage(index) is not { } made)
            return null;
        made.Sprite = sprite;
        return made;
    }

    /// <summary>Adds a separate picture that the caller fills. One that had the number before is replaced.</summary>
    public UIImage? CreateImage(int index)
    {
        if (_skip)
            return null;
        RemoveImage(index);
        UIImage made = imageSample.Copy();
        made.Object.Name = $"Img {index}";
        made.Object.SetActive(true);
        return _images[index] = made;
    }

    public void SetImagePosition(int index, Vector2 position)
    {
        if (GetImage(index) is { } image)
            image.Rect.AnchoredPosition = position;
    }

    public void SetImageSize(int index, Vector2 size)
    {
        if (GetImage(index) is { } image)
            image.Rect.SizeDelta = size;
    }

    public void RemoveImage(int index)
    {
        if (!_skip && _images.Remove(index, out UIImage? image))
            GameTools.Destroy(image.Object);
    }

    public void ClearImage()
    {
        foreach (UIImage image in _images.Values)
            GameTools.Destroy(image.Object);
        _images.Clear();
    }

    /// <summary>Fades the new picture in over the old one. Null fades the old one out.</summary>
    public async Task SetBackground(Texture? texture, float time)
    {
        if (_skip)
            return;
        MakeRoom();
        if (time > 0)
        {
            UIRawImage moving = texture == null ? background : backgroundEffect;
            if (texture != null)
            {
                moving.Texture = texture;
                moving.Alpha = 0;
            }

            moving.Object.SetActive(true);
            moving.FadeTo(texture == null ? 0 : 1, time).Unscaled();
            await Pause(time);
            backgroundEffect.Object.SetActive(false);
        }

        background.Texture = texture;
        background.Alpha = 1;
        background.Object.SetActive(texture != null);
    }

    /// <summary>Adds an object from a template. The caller removes it.</summary>
    public SceneObject? SetObject(RectTransform parent, Template? template)
    {
        if (_skip || template == null)
            return null;
        SceneObject made = template.Instantiate();
        GameTools.LocateParent(made, parent.Object);
        return made;
    }

    public void ShowMask(bool shown)
    {
        if (!_skip)
            mask.Alpha = shown ? Dim : 0;
    }

    /// <summary>Shows a text alone on the screen, for a narrator.</summary>
    /// <param name="showTime">Seconds after which it fades out; 0 to keep it.</param>
    public async Task ShowFullScreenText(string text, float fadeTime, float showTime)
    {
        if (_skip)
            return;
        MakeRoom();
        fullScreenText.Text = text;
        fullScreenText.Alpha = 0;
        if (!Object.ActiveSelf)
        {
            _fullScreenShade.Alpha = 0;
            Object.SetActive(true);
            chatRect.SetActive(false);
            _shade.SetActive(false);
            _auto.Object.SetActive(false); // these texts always go on by themselves
            await EnterPlace();
            FadeIn().Forget();
        }

        await FadeFullScreenText(1, fadeTime);
        if (showTime <= 0)
            return;
        _hurried = false;
        double end = Time.RealNow + showTime;
        _fullScreenNext.SetActive(true);
        await Wait.Until(() => _skip || !IsAsking && (_hurried || Time.RealNow >= end), Destroyed);
        _fullScreenNext.SetActive(false);
        await Fade(fullScreenText, 0, fadeTime);
        Fade(_fullScreenShade, 0, fadeTime).Forget(); // a text that follows at once keeps it: the picture doesn't light up in between
        await Wait.While(() => IsAsking, Destroyed); // the question may have come with the last text, and nothing begins behind it
    }

    public Task HideFullScreenText(float fadeTime) => _skip ? Task.CompletedTask : FadeFullScreenText(0, Object.ActiveSelf ? fadeTime : 0);

    private Task FadeFullScreenText(float alpha, float time)
    {
        Tween.KillAll(_fullScreenShade);
        return Task.WhenAll(Fade(_fullScreenShade, alpha, time), Fade(fullScreenText, alpha, time));
    }

    public async Task FadeIn()
    {
        canvasGroup.Interactable = canvasGroup.BlocksTouches = true;
        if (canvasGroup.Alpha >= 1)
            return;
        canvasGroup.FadeTo(1, FadeSeconds).Unscaled();
        await Pause(FadeSeconds);
    }

    public async Task FadeOut()
    {
        if (canvasGroup.Alpha > 0)
        {
            canvasGroup.FadeTo(0, FadeSeconds).Unscaled();
            await Wait.RealSeconds(FadeSeconds, Destroyed);
        }

        canvasGroup.Interactable = canvasGroup.BlocksTouches = false;
    }

    /// <summary>Fades out the text box. The people stay.</summary>
    public async Task FadeOutTalk(float animateTime)
    {
        if (talkCanvasGroup.Alpha <= 0)
            return;
        talkCanvasGroup.FadeTo(0, animateTime).Unscaled();
        await Pause(animateTime);
    }

    /// <summary>Ends the conversation, also when it was skipped.</summary>
    public async Task Hide()
    {
        if (!Object.ActiveSelf && _characters.Count == 0)
            return;
        _conversation++;
        if (!_skip) // the question's button has just sounded
            AudioManager.PlaySound(clickSound);
        _skip = false;
        _isChatFinished = _leaves = true;
        _waitingChat = false;
        if (_backgroundObj is { ActiveSelf: true })
            await Change(() =>
            {
                if (_leaves)
                    Clear();
            });
        else
            await FadeOut();
        if (_leaves)
            Clear();
    }

    private void Clear()
    {
        _leaves = false;
        foreach (UIChatCharacter character in _characters.Values)
            GameTools.Destroy(character.Object);
        _characters.Clear();
        ClearImage();
        LeavePlace();
        canvasGroup.Alpha = 0;
        HasTools = true;
        SetNextHint(false); // it would be seen before the next conversation's first words
        background.Texture = backgroundEffect.Texture = null;
        background.Object.SetActive(false);
        backgroundEffect.Object.SetActive(false);
        Object.SetActive(false);
    }

    /// <summary>Clears a conversation that is still fading out, before the next one starts.</summary>
    private void MakeRoom()
    {
        if (!_leaves)
            return;
        Tween.KillAll(canvasGroup);
        Clear();
    }

    private T? Find<T>(Dictionary<int, T> all, int index, string kind) where T : class
    {
        if (all.GetValueOrDefault(index) is { } found)
            return found;
        Log.Error($"[Chat] No {kind} {index}");
        return null;
    }

    private async Task Fade(UIGraphic graphic, float alpha, float time)
    {
        if (time > 0)
        {
            graphic.FadeTo(alpha, time).Unscaled();
            await Pause(time);
        }
        else
        {
            graphic.Alpha = alpha;
        }
    }

    /// <summary>Waits in real time, until the conversation is skipped.</summary>
    private Task Pause(float seconds)
    {
        double end = Time.RealNow + seconds;
        return Wait.Until(() => _skip || Time.RealNow >= end, Destroyed);
    }
}
