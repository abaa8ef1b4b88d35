/*
 * Checks how units pick and carry out AI actions. Every test action is a move whose length ends up
 * in VectorArg.y, so that value tells which action ran last. The helpers write rows into the
 * arena, convert them and hang the AIs on an entity. Most tests then run the AI handler alone for
 * one frame, and the sequence test plays whole world frames.
 */
namespace Zentor.Battle.Tests;

public class UnitAITests
{
    /// <summary>For each AI the priority of its only set; the set's action moves the entity by the AI's number.</summary>
    [Theory]
    [InlineData(new[] { 5, 3, 1 }, 1, 1)] // sets of lower priority aren't drawn
    [InlineData(new[] { 0 }, 0, 1)] // priority 0 never runs
    [InlineData(new int[0], 0, 0)]
    public void The_highest_priority_acts(int[] priorities, int moves, int draws)
    {
        // The AIs are numbered from 1 in the order given, so { 5, 3, 1 } must move by 1. For { 0 }
        // a set is still drawn, but no move follows.
        using var arena = new Arena();
        ZEntity e = Join(arena, [.. priorities.Select((priority, i) => AI(arena, priority, (1, i + 1)))]);
        // Reading the count here leaves only the draws of the AI frame for the assertion.
        arena.Draws();
        arena.World.AIHandler.NextFrame(arena.World);
        Assert.Equal(draws, arena.Draws());
        Assert.Equal(moves, (int)e.Move!.VectorArg.y);
    }

    [Fact]
    public void Ties_are_drawn_and_an_ai_without_sets_stops_nobody()
    {
        using var arena = new Arena();
        ZEntity[] all = [.. Enumerable.Range(0, 200)
            .Select(_ => Join(arena, AI(arena, 9), AI(arena, 3, (1, 1)), AI(arena, 3, (1, 2))))];
        arena.Draws();
        arena.World.AIHandler.NextFrame(arena.World);
        Assert.Equal(600, arena.Draws()); // two sets and the tie for each
        // Each tie is an even chance, so about 100 of 200 are expected, and the margin of 30 is
        // some four standard deviations.
        Assert.InRange(all.Count(e => (int)e.Move!.VectorArg.y == 1), 70, 130);
        Assert.All(all, e => Assert.InRange((int)e.Move!.VectorArg.y, 1, 2));
    }

    [Fact]
    public void Sets_are_chosen_by_weight()
    {
        using var arena = new Arena();
        ZUnitAI ai = AI(arena, 1, (30, 1), (70, 2));
        ai.Owner = arena.Join(0, 0);
        var twin = new VarientValueSelector(1);
        arena.Draws();
        twin.NextIndex(int.MaxValue);
        // Prob of a chosen set is the running sum of the weights: 30 for the first, 30 + 70 = 100
        // for the second. A draw of 29 takes the first and a draw of 30 the second.
        for (int i = 0; i < 100; i++)
            Assert.Equal(twin.NextProb(100) < 30 ? 30 : 100, ai.SelectAction().Prob);
    }

    [Fact]
    public void A_sequence_starts_in_the_next_frame_and_ends_with_its_owner()
    {
        using var arena = new Arena();
        // The actions are stored before the list is converted, since FromDesign looks them up by
        // ID.
        for (int i = 1; i <= 3; i++)
            arena.Rows.StageAIActions[i] = Move(i);
        var list = new Design.IDTimeList();
        foreach ((long id, double time) in ((long, double)[])[(1, 0), (2, 1), (3, 2)])
            list.List.Add(new Design.IDTimePair { ID = id, T = time });
        ZEntity e = arena.Join(0, 0);
        ZAIActionSequence.FromDesign(list).Invoke(new ZSkill { Owner = e });

        Assert.Equal(0, (int)e.Move!.VectorArg.y);
        arena.Frames(1);
        Assert.Equal(1, (int)e.Move.VectorArg.y);
        // The first action ran in frame 1 and the second is due 1 s, or 32 frames, later. Frame 32
        // therefore still shows 1, and frame 33 shows 2.
        arena.Frames(31);
        Assert.Equal(1, (int)e.Move.VectorArg.y);
        arena.Frames(1);
        Assert.Equal(2, (int)e.Move.VectorArg.y);
        // The third action is still to come here, so the player can only vanish because its owner
        // is gone.
        arena.World.DisposeEntity(e, true);
        arena.Frames(2);
        Assert.Empty(arena.World.AISequenceHandler.Players);
    }

    [Fact]
    public void A_sequence_that_contains_itself_is_refused()
    {
        using var arena = new Arena();
        // Action 1 holds the very list that names it. The loop has to be found during conversion,
        // before anything is played.
        var itself = new Design.IDTimeList { List = { new Design.IDTimePair { ID = 1 } } };
        arena.Rows.StageAIActions[1] = new Design.AIAction { Sequence = itself };
        Assert.Throws<ArgumentException>(() => ZAIActionSequence.FromDesign(itself));
    }

    [Fact]
    public void An_action_that_fails_costs_none_of_the_others()
    {
        using var arena = new Arena();
        arena.Rows.AIActions[7] = new Design.AIAction { TriggerSkill = 99 }; // there is no such skill
        arena.Rows.AIActions[8] = Move(8);
        // The failing action stands first in the set, so the move by 8 shows that the set went on
        // past it.
        var row = new Design.UnitAI { MaxPriority = 1, AIActionID = { new Design.AIActionProb { Prio = 1, Prob = 1, ID = { 7, 8 } } } };
        ZEntity e = Join(arena, ZUnitAI.FromDesign(row, AIActionKind.UnitAction));
        arena.World.AIHandler.NextFrame(arena.World);
        Assert.Equal(8, (int)e.Move!.VectorArg.y);
    }

    private static Design.AIAction Move(double length) =>
        new() { Move = new Design.MoveType { AT = Design.AngleType.Wc, Number = length } };

    /// <summary>
    /// Rows are keyed by length, so AIs that use the same length share one action row. Without sets
    /// the AI keeps its priority but has nothing to draw.
    /// </summary>
    private static ZUnitAI AI(Arena arena, int priority, params (int Weight, int Length)[] sets)
    {
        var row = new Design.UnitAI { MaxPriority = priority };
        foreach ((int weight, int length) in sets)
        {
            arena.Rows.AIActions[length] = Move(length);
            row.AIActionID.Add(new Design.AIActionProb { Prio = priority, Prob = weight, ID = { length } });
        }

        return ZUnitAI.FromDesign(row, AIActionKind.UnitAction);
    }

    /// <summary>
    /// Owner and AI are linked in both directions, and the entity has to be in AIList for the
    /// handler to visit it.
    /// </summary>
    private static ZEntity Join(Arena arena, params ZUnitAI[] ais)
    {
        ZEntity e = arena.Join(0, 0);
        e.AI = ais;
        foreach (ZUnitAI ai in ais)
            ai.Owner = e;
        arena.World.AIHandler.AIList.Add(e);
        return e;
    }
}
