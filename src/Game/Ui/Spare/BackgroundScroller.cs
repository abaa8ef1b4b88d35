using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Moves an object forwards and, after the length of one tile, back to its start, so that the ground seems endless.</summary>
public sealed class BackgroundScroller : Component, IUpdateHandler
{
    /// <summary>Speed in units a second.</summary>
    [FromTemplate] private readonly float scrollSpeed = 1;

    [FromTemplate] private readonly float tileSizeZ = 10;

    private Vector3 startPosition;

    public void OnUpdateManaged()
    {
        double way = Time.Now * scrollSpeed % tileSizeZ;
        Transform.Position = startPosition + new Vector3(0, 0, (float)(way < 0 ? way + tileSizeZ : way));
    }

    protected override void OnCreated() => startPosition = Transform.Position;

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
