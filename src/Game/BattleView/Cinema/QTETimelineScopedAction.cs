using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.BattleView;

/// <summary>An action that counts only at certain times.</summary>
public abstract class QTEScopedAction : QTEAction
{
    /// <summary>True while a tap counts.</summary>
    public bool IsScoped { get; set; }

    public bool Completed { get; protected set; }

    public virtual void OnComplete()
    {
        Completed = true;
        Activated = IsScoped;
    }
}

/// <summary>
/// One tap while its timeline runs: within a <see cref="PlayableQTESucessScopeAsset"/> it is a hit, anywhere else a miss.
/// </summary>
public sealed class QTETimelineScopedAction : QTEScopedAction, IPointerDown, IUpdated
{
    [FromTemplate] private readonly TimelineDirector Director = null!;

    /// <summary>Takes the tap, anywhere on the screen.</summary>
    [FromTemplate] private readonly UIGraphic Graphic = null!;
    [FromTemplate(Optional = true)] private readonly Timeline? Success = null;
    [FromTemplate(Optional = true)] private readonly Timeline? Failed = null;

    private bool? _answer;
    private bool _runs;

    /// <summary>True while taps and keys count. Its timeline sets it, so that nobody answers before there is something to see.</summary>
    public bool blocksRaycasts { get => Graphic.Touch; set => Graphic.Touch = value; }

    public override async Task Run(bool? answer, CancellationToken token)
    {
        _answer = answer;
        Current = this;
        Director.Play();
        _runs = true;
        try
        {
            new ZentorEventQTEActionStart().SendEvent();
            await Wait.Until(() => Completed, token);
        }
        finally
        {
            Current = null;
        }
    }

    /// <summary>Takes the tap and plays the ending for hit or miss.</summary>
    public override void OnComplete()
    {
        if (Completed)
            return;
        base.OnComplete();
        Director.Play(Activated ? Success : Failed);
    }

    /// <summary>Stops the time, for a guide that explains the tap. The next one always counts.</summary>
    public void Pause()
    {
        ZGlobalBehaviour.KillTimeScaleTween();
        Director.Pause();
        IsScoped = true;
    }

    /// <summary>A click counts when the button goes down, as the keys do.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (_answer == null && blocksRaycasts) // it may also come from the seal or a text
            OnComplete();
    }

    public void Update()
    {
        if (Completed)
            return;
        if (_answer == true ? IsScoped : _answer == null && IsKeyPressed())
            OnComplete();
        else if (_runs && !Director.IsPlaying && !Director.IsPaused)
        {
            Completed = true;
            Activated = false;
            Director.Play(Failed);
        }
    }

    /// <summary>
    /// Space and the right button answer too, because the left one is held while steering. A guide's mask keeps them away like taps.
    /// </summary>
    private bool IsKeyPressed() =>
        blocksRaycasts && !ClickableMask.IsShown && (Input.WentDown(Key.Space) || Input.WentDown(Key.RightButton));
}
