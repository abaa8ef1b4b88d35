using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Lets the support aircraft fly past when they are called. The battle itself knows only their shots, and without the aircraft the
/// player wouldn't see where those come from.
/// </summary>
public sealed class SupportPass : Component, IUpdated
{
    /// <summary>Seconds between two aircraft, the same as between their salvos.</summary>
    private const float Apart = 0.6f;

    private const float Speed = 20, From = -11, To = 20, Side = 2.2f, Below = -1.5f;

    /// <summary>One model for each support that a fleet can have.</summary>
    [FromTemplate] private readonly ModelVisual[] _aircraft = null!;

    private float _age = float.PositiveInfinity;
    private ZWorldBehaviour? _battle;

    /// <param name="x">Position of the player's aircraft: they pass on both sides of it.</param>
    public void Fly(ZWorldBehaviour battle, float x)
    {
        _battle = battle;
        _age = 0;
        ZWorld world = battle.World!;
        for (int i = 0; i < _aircraft.Length; i++)
        {
            ModelVisual? own = i < world.MainTeam?.Supports.Count
                ? (world.MainTeam.Supports[i].Entity.Behaviour as ZEntityBehaviour)?.VisualNode?.Get<ModelVisual>() : null;
            _aircraft[i].Model = own?.Model;
            _aircraft[i].Skin = own?.Skin;
            _aircraft[i].Transform.LocalPosition = new Vector3(x + (i % 2 == 0 ? -Side : Side), Below, From);
            _aircraft[i].Object.SetActive(own != null);
        }
    }

    public void Update()
    {
        // In a pause game time only slows down, and they would be gone before their salvos.
        if (float.IsPositiveInfinity(_age) || _battle!.IsPause)
            return;
        _age += Time.Delta;
        bool isOver = true;
        for (int i = 0; i < _aircraft.Length; i++)
        {
            Vector3 at = _aircraft[i].Transform.LocalPosition;
            at.Z = From + Speed * MathF.Max(0, _age - i * Apart);
            _aircraft[i].Transform.LocalPosition = at;
            isOver &= at.Z > To;
        }

        if (!isOver)
            return;
        _age = float.PositiveInfinity;
        foreach (ModelVisual aircraft in _aircraft)
            aircraft.Object.SetActive(false);
    }
}
