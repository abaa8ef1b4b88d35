using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Turns its object to a random angle each time it is switched on.</summary>
public sealed class RandomRotation : Component, IUpdateHandler
{
    /// <summary>Timelines switch it on; it switches itself off again.</summary>
    [FromTemplate]
    public bool m_rotate { get; set; }

    public void OnUpdateManaged()
    {
        if (!m_rotate)
            return;
        m_rotate = false;
        Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Random.Shared.NextSingle() * MathF.Tau);
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
