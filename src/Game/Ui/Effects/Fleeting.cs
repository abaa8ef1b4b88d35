using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Takes its object away after some real seconds.</summary>
public sealed class Fleeting : Component
{
    [FromTemplate] private readonly float seconds = 1;

    protected override void OnEnabled() => Tween.After(seconds, () => Object.Destroy(), this).Unscaled();
}
