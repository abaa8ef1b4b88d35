namespace Zentor.Engine;

/// <summary>Something that cameras see. While it runs it adds itself to every picture of a camera that sees its layer.</summary>
public abstract class Visual : Component
{
    private static readonly List<Visual> _all = [];

    internal static IReadOnlyList<Visual> All => _all;

    /// <summary>Adds meshes and glows to what a camera sees. Runs for each camera, so nothing may move on here.</summary>
    protected internal abstract void Draw(View view);

    protected override void OnEnabled() => _all.Add(this);

    protected override void OnDisabled() => _all.Remove(this);
}
