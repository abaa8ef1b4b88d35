using System.Reflection;

namespace Zentor.Engine;

/// <summary>Calls a method that is marked for templates on every component of the target that has it.</summary>
public sealed class Call : TimelineClip
{
    [FromTemplate]
    public string Method { get; set; } = "";

    protected internal override void OnStart() => BoundMethods.Call(Target, Method);
}

/// <summary>Plays a sound effect on the target.</summary>
public sealed class PlaySound : TimelineClip
{
    public SoundClip? Clip { get; set; }

    public float Volume { get; set; } = 1;

    protected internal override void OnStart()
    {
        if (Clip == null || !Target.Exists())
            return;
        AudioSource source = Target.Add<AudioSource>();
        source.Clip = Clip;
        source.Volume = Volume;
        source.Group = SoundGroup.Effects;
        source.Play();
        Tween.After(Clip.Seconds + 0.1f, source.DestroyComponent, source).Unscaled();
    }
}

/// <summary>Lets particles be born on the target and below it while the clip runs.</summary>
public sealed class PlayParticles : TimelineClip
{
    protected internal override void OnStart() => Target.OrNone()?.AllBelow<Particles>().ForEach(particles => particles.Play());

    protected internal override void OnStop()
    {
        if (Length > 0)
            Target.OrNone()?.AllBelow<Particles>().ForEach(particles => particles.Stop());
    }
}

/// <summary>Calls by name, for timelines and guide scripts. Only methods marked with <see cref="BoundInTemplateAttribute"/> can be called.</summary>
public static class BoundMethods
{
    /// <summary>Calls the method without arguments on every component of the object that has it; false when none has.</summary>
    public static bool Call(SceneObject? target, string method)
    {
        if (!target.Exists())
            return false;
        bool found = false;
        foreach (Component component in target.Components.ToArray())
        {
            if (TemplateMembers.Of(component.GetType()).FindMethod(method) is not { } marked || marked.GetParameters().Length > 0)
                continue;
            found = true;
            if (marked.Invoke(component, BindingFlags.DoNotWrapExceptions, null, null, null) is Task task)
                task.Forget($"{component}, {method}");
        }

        return found;
    }
}
