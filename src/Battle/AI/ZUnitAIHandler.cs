using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Lets every entity with AIs run at most one action set in a frame.</summary>
public class ZUnitAIHandler : IDisposable
{
    /// <summary>Entities with AIs, in the order in which they joined.</summary>
    public List<ZEntity> AIList = PoolFactory.RentList<ZEntity>();

    /// <summary>Set when an entity with AIs was disposed.</summary>
    public bool HasDisposed;

    /// <summary>An AI and the set that it drew.</summary>
    private readonly record struct Candidate(ZUnitAI AI, ZAIActionProb Actions);

    public void NextFrame(ZWorld world)
    {
        List<Candidate> ties = PoolFactory.RentList<Candidate>();
        int count = AIList.Count;
        for (int i = 0; i < count; i++)
            Act(world, AIList[i], ties);
        PoolFactory.Return(ties);
    }

    public void CleanupIfDisposed()
    {
        if (!HasDisposed)
            return;
        ZUtil.CleanupDisposed(AIList);
        HasDisposed = false;
    }

    public virtual void Dispose() => ZUtil.ReturnAndSetDefault(ref AIList!);

    /// <summary>
    /// Runs the actions of the AI with the highest priority. Every AI whose triggers pass draws a set first, so that the same
    /// random numbers are used whichever wins. Between equal priorities the choice is random.
    /// </summary>
    private static void Act(ZWorld world, ZEntity entity, List<Candidate> ties)
    {
        ties.Clear();
        Candidate best = default;
        foreach (ZUnitAI ai in entity.AI!)
        {
            if (ai.MaxPrior < best.Actions.Prior)
                break;
            if (!TryDraw(entity, ai, out ZAIActionProb drawn))
                continue;
            if (drawn.Prior > best.Actions.Prior)
            {
                best = new Candidate(ai, drawn);
                ties.Clear();
            }
            else if (drawn.Prior == best.Actions.Prior)
            {
                ties.Add(new Candidate(ai, drawn));
            }
        }

        if (best.AI == null)
            return;
        if (ties.Count > 0)
        {
            int index = world.ValueSelector.NextIndex(ties.Count + 1);
            if (index < ties.Count)
                best = ties[index];
        }

        best.Actions.Invoke(best.AI);
        best.AI.ResetTrigger();
    }

    /// <summary>
    /// Draws a set of one AI. An AI that throws an exception is removed from its entity; the other entities go on, among them the
    /// one with the stage's script.
    /// </summary>
    private static bool TryDraw(ZEntity entity, ZUnitAI ai, out ZAIActionProb drawn)
    {
        drawn = default;
        try
        {
            if (!ai.CheckTrigger() || ai.Actions.Length == 0)
                return false;
            drawn = ai.SelectAction();
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error, $"An AI of '{entity.Asset}' failed and is taken away");
            Remove(entity, ai);
            return false;
        }
    }

    // A method of its own: inside TryDraw the closure would be allocated at every call.
    private static void Remove(ZEntity entity, ZUnitAI ai) => entity.AI = [.. entity.AI!.Where(other => other != ai)];
}
