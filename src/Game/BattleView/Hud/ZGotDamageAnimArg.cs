using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>How a number comes, stays and goes. Seconds and screen units.</summary>
public sealed class ZGotDamageAnimArg
{
    /// <summary>Until a digit has its full size.</summary>
    public float characterDuration = 0.13f;

    /// <summary>From the start of one digit to that of the next.</summary>
    public float characterStepDuration = 0.035f;

    /// <summary>It stands still so long, to be read.</summary>
    public float holdDuration = 0.15f;

    public float fadeOutDuration = 0.5f;

    /// <summary>How far it drifts meanwhile.</summary>
    public Vector3 fadeOutDelta = new(0, 92, 0);

    public Ease characterEasing = Ease.OutBack;
}
