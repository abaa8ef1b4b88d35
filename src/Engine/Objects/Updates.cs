namespace Zentor.Engine;

/// <summary>Called once a frame while the component runs, in the order in which components were enabled.</summary>
public interface IUpdated
{
    void Update();
}

/// <summary>Called once a frame after updates, tasks, tweens and timelines.</summary>
public interface ILateUpdated
{
    void LateUpdate();
}

/// <summary>Called every <see cref="Time.FixedStep"/> seconds of game time, before the frame's updates.</summary>
public interface IFixedUpdated
{
    void FixedUpdate();
}
