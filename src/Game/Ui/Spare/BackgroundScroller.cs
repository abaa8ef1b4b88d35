using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Moves a thing ahead and, after one tile's length, back to where it began: a ground without end.</summary>
public sealed class BackgroundScroller : Component, IUpdateHandler
{
    /// <summary>Units a second.</summary>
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
