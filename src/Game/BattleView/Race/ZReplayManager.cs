using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The standings of a race, sorted by place. The player's row is the largest.</summary>
public sealed class ZReplayManager : Component
{
    [FromTemplate] private readonly ZReplayBehaviour _row = null!;

    /// <summary>Scales of the player's row (x), of its neighbours (y), of all others (z).</summary>
    [FromTemplate] private readonly Vector3 Scale = Vector3.One;

    private readonly List<ZReplayBehaviour> _ReplayList = new(8);
    private ZReplayBehaviour? _MainReplay;
    private float _rowHeight;
    private ZWorld _world = null!;

    public void Assign(ZWorld world)
    {
        _row.Object.SetActive(false);
        Object.SetActive(world.Stage is { PVP: true });
        if (world.Stage is not { PVP: true })
            return;
        _world = world;
        _rowHeight = _row.Rect.Height;
        _MainReplay = Add(world.Recorder!);
        foreach (IReplayAccessor rival in world.Replays!)
            Add(rival);
        world.Recorder!.Sampled = Sort;
        UpdateReplays();
    }

    /// <summary>Updates and moves the rows, once for each picture.</summary>
    public void UpdateReplays()
    {
        int player = _ReplayList.IndexOf(_MainReplay!);
        float y = 0;
        for (int i = 0; i < _ReplayList.Count; i++)
        {
            ZReplayBehaviour row = _ReplayList[i];
            float scale = Math.Abs(i - player) switch { 0 => Scale.X, 1 => Scale.Y, _ => Scale.Z };
            row.UpdateValue(_world.CalcuateScore!.StartTime);
            row.SetRank(i + 1, isPlayer: i == player);
            row.MoveTo(new Vector2(0, y), scale);
            y -= scale * _rowHeight;
        }
    }

    private ZReplayBehaviour Add(IReplayAccessor source)
    {
        ZReplayBehaviour row = _row.Copy(Object);
        row.Object.SetActive(true);
        row.Assign(source);
        _ReplayList.Add(row);
        return row;
    }

    /// <summary>
    /// Places change with the player's samples, once a second and at the end. On their way the rivals were recorded in the same frames; in
    /// between, racers who are level would swap places. Insertion sort: the list is nearly sorted, and it makes no garbage.
    /// </summary>
    private void Sort()
    {
        if (_MainReplay!.Source.GetValue(ZReplay.ValueKeys.Phase) is ZReplay.ValueKeys.Complete or ZReplay.ValueKeys.Dead)
        {
            // Of those who end in the same frame, the result puts the player first.
            _ReplayList.Remove(_MainReplay);
            _ReplayList.Insert(0, _MainReplay);
        }

        for (int i = 1; i < _ReplayList.Count; i++)
        {
            ZReplayBehaviour row = _ReplayList[i];
            int at = i;
            for (; at > 0 && row.CompareTo(_ReplayList[at - 1]) < 0; at--)
                _ReplayList[at] = _ReplayList[at - 1];
            _ReplayList[at] = row;
        }
    }
}
