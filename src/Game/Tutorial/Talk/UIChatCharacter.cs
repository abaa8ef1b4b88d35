using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

public enum CharacterType
{
    Left,
    Right,
}

/// <summary>Somebody on the stage of a conversation. Whoever speaks stands in the light, a step ahead of the others.</summary>
public sealed class UIChatCharacter : Component
{
    /// <summary>Helmets hide faces, so a mood is a movement.</summary>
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

    // Each by its side.
    [FromTemplate] private readonly RectTransform[] characterRoot = null!;

    /// <summary>Comes forward and goes back.</summary>
    [FromTemplate] private readonly RectTransform[] characterAnimate = null!;

    [FromTemplate] private readonly UIImage[] character = null!;

    private readonly List<UIGraphic> _drawn = [];
    private Vector2 _rest;
    private bool? _isAhead;
    private Vector2 _originalPosition;

    public CharacterType Type { get; private set; }

    /// <summary>On the plate above the line. Empty for a narrator.</summary>
    public string Name { get; private set; } = "";

    /// <summary>What moves and turns; null for somebody without a picture.</summary>
    public RectTransform? CharacterTransform { get; private set; }

    public RectTransform CharacterAnimate => characterAnimate[(int)Type];

    /// <param name="sprite">Null for somebody who is only heard.</param>
    public void Setup(CharacterType type, string name, Sprite? sprite)
    {
        ChooseSide(type, name);
        UIImage image = character[(int)type];
        image.Object.SetActive(sprite != null);
        if (sprite == null)
            return;
        image.Sprite = sprite;
        image.SetNativeSize();
        CharacterTransform = image.Rect;
        _drawn.Add(image);
        image.Rect.AnchoredPosition = _originalPosition = new Vector2(sprite.Size.X / 2, image.Rect.AnchoredPosition.Y);
    }

    /// <param name="portrait">A picture that is more than one sprite; null when the person is seen elsewhere.</param>
    public void Setup(CharacterType type, string name, Template? portrait)
    {
        ChooseSide(type, name);
        character[(int)type].Object.SetActive(false);
        if (portrait == null)
            return;
        SceneObject made = portrait.Instantiate();
        GameTools.LocateParent(made, CharacterAnimate.Object);
        made.CollectBelow(_drawn, includeInactive: true);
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
        return Task.WhenAll(Run(CharacterAnimate.ScaleTo(Behind, animateTime), animateTime), SetCanvasRendererColor(CHARACTER_DARK_COLOR, animateTime));
    }

    public void Feel(Mood mood)
    {
        RectTransform root = characterRoot[(int)Type];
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
            move.X = -move.X; // towards the other is to the left there
        Tween there = root.MoveTo(_rest + move, MoodSeconds).Unscaled();
        if (!stays)
            there.OnComplete(() => root.MoveTo(_rest, MoodSeconds).Unscaled());
    }

    /// <param name="position">From where the character stood first.</param>
    public Task SetPosition(Vector2 position, float time) => CharacterTransform is { } rect ? Run(rect.MoveTo(_originalPosition + position, time), time) : Task.CompletedTask;

    /// <param name="position">From where the character stands now.</param>
    public Task AddPosition(Vector2 position, float time) => CharacterTransform is { } rect ? Run(rect.MoveTo(rect.AnchoredPosition + position, time), time) : Task.CompletedTask;

    public Task SetAlpha(float alpha, float time) => Run(Object.GetOrAdd<CanvasGroup>().FadeTo(alpha, time), time);

    /// <summary>Turns to the other side.</summary>
    public Task Flip(float time) => CharacterTransform is { } rect ? Run(rect.TurnTo(rect.LocalAngles + new Vector3(0, 180, 0), time), time) : Task.CompletedTask;

    public Task SetCanvasRendererColor(Colour colour, float time) =>
        Task.WhenAll(_drawn.Select(graphic => Run(Tween.To(() => graphic.Tint, tint => graphic.Tint = tint, colour, Colour.Mix, time, graphic), time)));

    /// <summary>Conversations go on while the game's time stands still. Without a time the end is there at once.</summary>
    private static Task Run(Tween tween, float time)
    {
        tween.Unscaled();
        if (time <= 0)
            tween.Complete();
        return tween.Task;
    }

    private void ChooseSide(CharacterType type, string name)
    {
        (Type, Name) = (type, name);
        _rest = characterRoot[(int)type].AnchoredPosition;
        characterRoot[1 - (int)type].Object.SetActive(false); // it is still there for the rest of this frame
        characterRoot[1 - (int)type].Object.Destroy();
    }
}
