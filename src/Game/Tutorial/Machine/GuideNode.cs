namespace Zentor.Game.Tutorial;

/// <summary>
/// Base of the elements of guide scripts. The marked fields hold the script's attributes and don't change; only actions are copied for each
/// run.
/// </summary>
public abstract class GuideNode
{
    /// <summary>"file(line)", for error messages.</summary>
    public string Place { get; internal set; } = "";

    /// <summary>Everything that the element refers to: texts, windows, people, objects on the screen.</summary>
    public IEnumerable<(Named What, object Value)> References() => GuideReader.ReferencesOf(this);
}

/// <summary>Base of conditions about the player or the screen.</summary>
public abstract class GuideTrigger : GuideNode
{
    public abstract bool TestTriggered();
}

/// <summary>Base of the steps of a script.</summary>
public abstract class GuideStatement : GuideNode
{
    /// <summary>Starts the step. Null when there is nothing to wait for.</summary>
    public abstract Task? Execute(GuideMachine runner);

    public Task? GetExecution(GuideMachine runner)
    {
        runner.At = this;
        return Execute(runner);
    }
}
