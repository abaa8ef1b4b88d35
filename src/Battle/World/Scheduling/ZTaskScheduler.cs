using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Runs tasks at their logical time; tasks of the same time in the order in which they were added.</summary>
public sealed class ZTaskScheduler : SharedObject<ZTaskScheduler>, IDisposable
{
    /// <summary>Waiting for their time, the earliest first.</summary>
    public List<ZTask> Tasks = PoolFactory.RentList<ZTask>();

    /// <summary>For the next step.</summary>
    public List<ZTask> Posts = PoolFactory.RentList<ZTask>();

    public static ZTaskScheduler Create() => new();

    public void Add(ZTask task)
    {
        if (task.AtTime <= Fixed.Zero)
        {
            Posts.Add(task);
            return;
        }

        int at = Tasks.Count;
        while (at > 0 && Tasks[at - 1].AtTime > task.AtTime)
            at--;
        Tasks.Insert(at, task);
    }

    /// <summary>Adds a task after all that are waiting.</summary>
    public void AddTail(ZTask task)
    {
        if (Tasks.Count == 0)
        {
            Posts.Add(task);
            return;
        }

        task.AtTime = Tasks[^1].AtTime;
        Tasks.Add(task);
    }

    public void Update(ZWorld world)
    {
        Fixed now = world.Timer.Now;
        for (int left = Tasks.Count; left > 0 && Tasks.Count > 0 && Tasks[0].AtTime <= now; left--)
        {
            ZTask task = Tasks[0];
            Tasks.RemoveAt(0); // before it runs: it may add tasks
            Execute(task, world);
        }

        int posts = Posts.Count;
        for (int i = 0; i < posts; i++)
            Execute(Posts[i], world);
        Posts.RemoveRange(0, posts);
    }

    public void Dispose()
    {
        PoolFactory.Return(Tasks);
        PoolFactory.Return(Posts);
        Tasks = Posts = null!;
    }

    private static void Execute(ZTask task, ZWorld world)
    {
        try
        {
            task.Execute(world);
        }
        catch (Exception error)
        {
            // Leave out a task whose skill or unit is missing in the design data, and go on.
            Log.Error(error, $"{task.GetType().Name} failed");
        }
    }
}
