namespace Zentor.Engine;

/// <summary>Calls a method that is marked for templates on every component of the target that has it.</summary>
public sealed class Call : TimelineClip
{
    public string Method { get; set; } = "";

    protected internal override void OnStart() => BoundMethods.Call(Target, Method);
}
