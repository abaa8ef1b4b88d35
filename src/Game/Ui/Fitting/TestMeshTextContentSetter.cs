/*
 * While enabled, compares the source text with the last copied one at every managed update and
 * copies it only when it differs.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Copies the content of one text to another.</summary>
public sealed class TestMeshTextContentSetter : Component, IUpdateHandler
{
    [FromTemplate] private readonly UIText _source = null!;
    [FromTemplate] private readonly UIText _target = null!;
    [FromTemplate(Optional = true)] private readonly TestMeshTextSizeSetter? _notifySizeSetter = null;

    private string _cachedText = "";

    /// <summary>Copies at once instead of in the next frame.</summary>
    public void ForceUpdate()
    {
        // The comparison ignores the target, so text set there by others stays until the source
        // changes.
        if (!_source.Exists() || !_target.Exists() || _source.Text == _cachedText)
            return;
        _target.Text = _cachedText = _source.Text;
        // Comes after the copy, when the target already holds the new text.
        _notifySizeSetter?.ForceUpdate();
    }

    public void OnUpdateManaged() => ForceUpdate();

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
