using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

public enum CharacterType
{
    Left,
    Right,
}

public enum CharacterImageType
{
    Image,

    /// <summary>A portrait of several parts.</summary>
    Object,
}

/// <summary>A person in a conversation. The speaker is brighter and a step in front of the others.</summary>
public sealed class UIChatCharacter : Component
{
    /// <summary>Mood of a speaker, shown by a movement because helmets hide the faces.</summary>
    public enum Mood
    {
        Calm,

        /// <summary>A little jump.</summary>
        Bright,
        Proud,

        /// <summary>Leans over to the other.</summary>
        Sly,
        Puzzled,

        /// <summary>Starts back.</summary>
        Surprised,

        /// <summary>Sinks down. The line is written at half speed.</summary>
        Low,
    }

    public static readonly Colour CHARACTER_DARK_COLOR = new(0.25f, 0.25f, 0.25f);

    private const float Behind = 0.9f, StepAside = -100, MoodSeconds = 0.12f;

    // One for each side of the screen.
    [FromTemplate] private readonly RectTransform[] characterRoot = null!;

    /// <summary>The part that moves forward and back.</summary>
    [FromTemplate] private readonly RectTransform[] characterAnimate = null!;

    [FromTemplate] private readonly UIImage[] character = null!;

    private Vector2 _rest;
    private bool? _isAhead;
    private Vector2 _originalPosition;

    public CharacterType Type { get; private set; }

    public CharacterImageType ImageType { get; private set; }

    /// <summary>Name above the line; empty for a narrator.</summary>
    public string Name { get; private set; } = "";

    /// <summary>The portrait; null when it has several parts.</summary>
    public UIImage? CharacterImage { get; private set; }

    /// <summary>Everything that is drawn of the portrait.</summary>
    public List<UIGraphic> CharacterCanvasRenderer { get; } = [];

    /// <summary>The part that moves and turns; null for a person without a picture.</summary>
    public RectTransform? CharacterTransform { get; private set; }

    public RectTransform CharacterRoot => characterRoot[(int)Type];

    public RectTransform CharacterAnimate => characterAnimate[(int)Type];

    /// <param name="sprite">Picture of the person; null for one who is only heard.</param>
    public void Setup(CharacterType type, string name, Sprite? sprite)
    {
        ChooseSide(type, name);
        UIImage image = CharacterImage = character[(int)type];
        image.Object.SetActive(sprite != null);
        if (sprite == null)
            return;
        image.Sprite = sprite;
        image.SetNativeSize();
        CharacterTransform = image.Rect;
        CharacterCanvasRenderer.Add(image);
        image.Rect.AnchoredPosition = _originalPosition = new Vector2(sprite.Size.X / 2, image.Rect.AnchoredPosition.Y);
    }

    /// <param name="portrait">Template for a portrait of several parts; null when the person is shown elsewhere.</param>
    public void Setup(CharacterType type, string name, Template? portrait)
    {
        ChooseSide(type, name);
        ImageType = CharacterImageType.Object;
        character[(int)type].Object.SetActive(false);
        if (portrait == null)
            return;
        SceneObject made = portrait.Instantiate();
        GameTools.LocateParent(made, CharacterAnimate.Object);
        made.CollectBelow(CharacterCanvasRenderer, includeInactive: true);
        CharacterTransform = made.Rect;
        if (made.Get<UIChatCharacterConfig>() is { } config)
            made.Rect.AnchoredPosition = _originalPosition = new Vector2(config.Width / 2, 0);
    }

    public async Task SetAsForground(float animateTime)
    {
        if (_isAhead == true)
            return;
        _isAhead = true;
        Run(CharacterAnimate.ScaleTo(1, animateTime), animateTime).Forget();
        await Run(CharacterAnimate.MoveTo(new Vector2(StepAside, 0), animateTime / 2), animateTime);
        if (!this.Exists())
            return;
        Object.SiblingIndex = int.MaxValue;
        SetCanvasRendererColor(Colour.White, animateTime / 2).Forget();
        await Run(CharacterAnimate.MoveTo(Vector2.Zero, animateTime / 2), animateTime);
    }

    public Task SetAsBackground(float animateTime)
    {
        if (_isAhead == false)
            return Task.CompletedTask;
        _isAhead = false;
        return Task.WhenAll(Run(CharacterAnimate.ScaleTo(Behind, animateTime), animateTime),
            SetCanvasRendererColor(CHARACTER_DARK_COLOR, animateTime));
    }

    public void Feel(Mood mood)
    {
        RectTransform root = CharacterRoot;
        (Vector2 move, bool stays) = mood switch
        {
            Mood.Bright => (new Vector2(0, 24), false),
            Mood.Proud => (new Vector2(0, 12), true),
            Mood.Sly => (new Vector2(20, 0), true),
            Mood.Puzzled => (new Vector2(-12, 0), true),
            Mood.Surprised => (new Vector2(-30, 0), false),
            Mood.Low => (new Vector2(0, -16), true),
            _ => (Vector2.Zero, true),
        };
        Tween.KillAll(root);
        if (Type == CharacterType.Right)
            move.X = -move.X; // mirrored on the right side
        Tween there = root.MoveTo(_rest + move, MoodSeconds).Unscaled();
        if (!stays)
            there.OnComplete(() => root.MoveTo(_rest, MoodSeconds).Unscaled());
    }

    /// <param name="position">Position relative to the first one.</param>
    public Task SetPosition(Vector2 position, float time) =>
        CharacterTransform is { } rect ? Run(rect.MoveTo(_originalPosition + position, time), time) : Task.CompletedTask;

    /// <param name="position">Distance from the current position.</param>
    public Task AddPosition(Vector2 position, float time) =>
        CharacterTransform is { } rect ? Run(rect.MoveTo(rect.AnchoredPosition + position, time), time) : Task.CompletedTask;

    public Task SetAlpha(float alpha, float time) => SetCanvasRendererAlpha(alpha, time);

    public Task SetCanvasRendererAlpha(float alpha, float time) => Run(Object.GetOrAdd<CanvasGroup>().FadeTo(alpha, time), time);

    /// <summary>Turns the person to the other side.</summary>
    public Task Flip(float time) =>
        CharacterTransform is { } rect ? Run(rect.TurnTo(rect.LocalAngles + new Vector3(0, 180, 0), time), time) : Task.CompletedTask;

    public Task SetCanvasRendererColor(Colour colour, float time) =>
        Task.WhenAll(CharacterCanvasRenderer.Select(graphic =>
            Run(Tween.To(() => graphic.Tint, tint => graphic.Tint = tint, colour, Colour.Mix, time, graphic), time)));

    /// <summary>Runs the tween in real time, because the game's time may be stopped. With a time of 0 it ends at once.</summary>
    private static Task Run(Tween tween, float time)
    {
        tween.Unscaled();
        if (time <= 0)
            tween.Complete();
        return tween.Task;
    }

    private void ChooseSide(CharacterType type, string name)
    {
        Type = type;
        Name = name;
        _rest = CharacterRoot.AnchoredPosition;
        characterRoot[1 - (int)type].Object.SetActive(false); // deactivated now, because it is destroyed only at the end of the frame
        characterRoot[1 - (int)type].Object.Destroy();
    }
}
