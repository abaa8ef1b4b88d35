using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Moves its object to and fro, to draw attention to the next step.</summary>
public sealed class UIPulsing : Component
{
    [FromTemplate] private readonly bool _playOnAwake = false;

    // Anchored positions.
    [FromTemplate] private readonly Vector3 _vectorStart = Vector3.Zero;
    [FromTemplate] private readonly Vector3 _vectorGoal = Vector3.Zero;

    // Seconds.
    [FromTemplate] private readonly float _periodForward = 0.5f;
    [FromTemplate] private readonly float _periodBackward = 0.5f;
    [FromTemplate] private readonly float _delay = 0;

    /// <summary>Starts the movement. It ends with the object.</summary>
    public void Play() => Nod().Forget();

    protected override void OnCreated()
    {
        if (_playOnAwake)
            Play();
    }

    private async Task Nod()
    {
        while (!IsDestroyed)
        {
            await Rect.MoveTo(new Vector2(_vectorGoal.X, _vectorGoal.Y), _periodForward).Unscaled().Task;
            await Rect.MoveTo(new Vector2(_vectorStart.X, _vectorStart.Y), _periodBackward).Unscaled().Task;
            await Wait.Seconds(_delay, Destroyed);
            await Wait.NextFrame(Destroyed); // keeps the loop from blocking the frame when both periods are 0
        }
    }
}
