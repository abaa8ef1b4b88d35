using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Times and distances of a damage number's animation, in seconds and screen units.</summary>
public sealed class ZGotDamageAnimArg
{
    /// <summary>Seconds until a digit has its full size.</summary>
    public float characterDuration = 0.13f;

    /// <summary>Seconds from the start of one digit to that of the next.</summary>
    public float characterStepDuration = 0.035f;

    /// <summary>Seconds that the whole number stands still, to be read.</summary>
    public float holdDuration = 0.15f;

    public float fadeOutDuration = 0.5f;

    /// <summary>How far the number drifts while it fades.</summary>
    public Vector3 fadeOutDelta = new(0, 92, 0);

    public Ease characterEasing = Ease.OutBack;
}
