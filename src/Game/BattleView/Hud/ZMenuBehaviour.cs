using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The menu before the start and in a pause.</summary>
public sealed class ZMenuBehaviour : Component, IZWorldActionProvider
{
    public bool ActionOccupied { get; private set; }

    public void StartAction(CancellationToken token) => ActionOccupied = true;

    public void Initialize() => Object.SetActive(false);

    public void Show(bool immediately) { }

    public void Hide() => ActionOccupied = false;
}
