/*
 * While enabled, keeps a smoothed real frame time and writes it to a label.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Says how long frames take.</summary>
public sealed class FPSDisplayer : Component, IUpdateHandler
{
    [FromTemplate] private readonly UIText _label = null!;

    private float deltaTime;

    public void OnUpdateManaged()
    {
        // Moves a tenth of the way to the newest frame: 20 ms followed by 30 ms gives 21 ms.
        deltaTime += (Time.RealDelta - deltaTime) * 0.1f;
        _label.Text = $"{deltaTime * 1000:0.0} ms ({1 / deltaTime:0.} fps)";
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
