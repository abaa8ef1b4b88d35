using System.Numerics;

namespace Zentor.Engine;

/// <summary>The tweens that windows use most. All start from the present value.</summary>
public static class TweenExtensions
{
    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Tween.To(() => group.Alpha, value => group.Alpha = value, alpha, seconds, group);

    public static Tween FadeTo(this UIGraphic graphic, float alpha, float seconds) =>
        Tween.To(() => graphic.Alpha, value => graphic.Alpha = value, alpha, seconds, graphic);

    public static Tween ColourTo(this UIGraphic graphic, Colour colour, float seconds) =>
        Tween.To(() => graphic.Colour, value => graphic.Colour = value, colour, Colour.Mix, seconds, graphic);

    /// <summary>The anchored position.</summary>
    public static Tween MoveTo(this RectTransform rect, Vector2 position, float seconds) =>
        Tween.To(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, position, Vector2.Mix, seconds, rect.Object);

    public static Tween LocalMoveTo(this Transform transform, Vector3 position, float seconds) =>
        Tween.To(() => transform.LocalPosition, value => transform.LocalPosition = value, position, Vector3.Mix, seconds, transform.Object);

    public static Tween ScaleTo(this Transform transform, float scale, float seconds) => transform.ScaleTo(new Vector3(scale), seconds);

    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        Tween.To(() => transform.LocalScale, value => transform.LocalScale = value, scale, Mix, seconds, transform.Object);

    /// <summary>Turns the shortest way.</summary>
    public static Tween TurnTo(this Transform transform, Vector3 degrees, float seconds) =>
        Tween.To(() => transform.LocalRotation, value => transform.LocalRotation = value,
            Angles.ToRotation(degrees), Quaternion.Slerp, seconds, transform.Object);

    /// <summary>Swings about the present size and comes back to it.</summary>
    /// <param name="elasticity">0 swings to one side only, 1 to both.</param>
    public static Tween Punch(this Transform transform, Vector3 strength, float seconds, int vibrations = 10, float elasticity = 1)
    {
        Vector3 from = transform.LocalScale;
        return Tween.To(() => 0f, share =>
        {
            float swing = MathF.Sin(share * vibrations * MathF.PI) * (1 - share);
            transform.LocalScale = from + strength * (swing < 0 ? swing * elasticity : swing);
        }, 1f, seconds, transform.Object).Ease(Ease.Linear);
    }

    // Goes past its goal where the curve does, which the library's own function may not.
    private static Vector3 Mix(Vector3 from, Vector3 to, float share) => from + (to - from) * share;
}
