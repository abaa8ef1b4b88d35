using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>An action that counts only at certain times.</summary>
public abstract class QTEScopedAction : QTEAction
{
    /// <summary>True while a tap counts.</summary>
    public bool IsScoped { get; set; }

    public bool Completed { get; protected set; }

    public virtual void OnComplete() => (Completed, Activated) = (true, IsScoped);
}

/// <summary>One tap while its timeline runs: within a <see cref="PlayableQTESucessScopeAsset"/> it is a hit, anywhere else a miss.</summary>
public sealed class QTETimelineScopedAction : QTEScopedAction, IUpdated
{
    [FromTemplate] private readonly TimelineDirector Director = null!;
    [FromTemplate(Optional = true)] private readonly Timeline? Success = null;
    [FromTemplate(Optional = true)] private readonly Timeline? Failed = null;

    private bool? _answer;
    private bool _runs;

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
    [BoundInTemplate]
    public override void OnComplete()
    {
        if (Completed)
            return;
        base.OnComplete();
        if (Director.IsPaused)
            Activated = true; // paused by the guide that explains the tap: it always counts
        Director.Play(Activated ? Success : Failed);
    }

    /// <summary>Stops the time, for a guide that explains the tap.</summary>
    public void Pause()
    {
        ZGlobalBehaviour.KillTimeScaleTween();
        Director.Pause();
    }

    private static bool IsTouched()
    {
        for (int i = 0; i < Input.Events.Count; i++)
            if (Input.Events[i].Kind == InputKind.PointerDown)
                return true;
        return false;
    }

    public void Update()
    {
        if (Completed)
            return;
        // Space and the right button answer too, because the left one is held while steering. A click counts when the button goes down, as
        // the keys do.
        if (_answer == true ? IsScoped : _answer == null && (Input.WentDown(Key.Space) || Input.WentDown(Key.RightButton) || IsTouched()))
            OnComplete();
        else if (_runs && !Director.IsPlaying && !Director.IsPaused)
        {
            (Completed, Activated) = (true, false);
            Director.Play(Failed);
        }
    }
}
