using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Gives one text the size of another.</summary>
public sealed class TestMeshTextSizeSetter : Component, IUpdateHandler
{
    [FromTemplate] private readonly UIText _source = null!;
    [FromTemplate] private readonly UIText _target = null!;

    private float _cachedSize = -1;

    public void ForceUpdate()
    {
        if (_source.Exists() && _target.Exists() && _source.ShownSize != _cachedSize)
            _target.FontSize = _cachedSize = _source.ShownSize;
    }

    public void OnUpdateManaged() => ForceUpdate();

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
