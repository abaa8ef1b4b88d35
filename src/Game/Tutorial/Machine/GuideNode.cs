namespace Zentor.Game.Tutorial;

/// <summary>
/// One line of a guide script. Its marked fields hold what the script says and are the same for every run; only executions
/// are copied for each.
/// </summary>
public abstract class GuideNode
{
    /// <summary>"file(line)", as faults name it.</summary>
    public string Place { get; internal set; } = "";

    /// <summary>All that it names: texts, windows, people, and objects on the screen.</summary>
    public IEnumerable<(Named What, object Value)> References() => GuideReader.ReferencesOf(this);
}

/// <summary>A question that a script asks about the player or the screen.</summary>
public abstract class GuideTrigger : GuideNode
{
    public abstract bool TestTriggered();
}

/// <summary>A step of a script: what it does and what it waits for.</summary>
public abstract class GuideStatement : GuideNode
{
    /// <summary>Begins at once. Null when there is nothing to wait for.</summary>
    public abstract Task? Execute(GuideMachine runner);

    public Task? GetExecution(GuideMachine runner)
    {
        runner.At = this;
        return Execute(runner);
    }
}
