using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>How a number comes, stays and goes. Seconds and screen units.</summary>
public sealed class ZGotDamageAnimArg
{
    /// <summary>Until a number that came or grew has its full size.</summary>
    public float characterDuration = 0.14f;

    /// <summary>While it stays, more hits are added to it.</summary>
    public float holdDuration = 0.5f;

    public float fadeOutDuration = 0.35f;

    public Vector3 fadeOutDelta = new(0, 34, 0);

    public Ease characterEasing = Ease.OutBack;
}
