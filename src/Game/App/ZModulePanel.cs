using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>What surrounds the modules: their place, the loading cover, the progress of a long task.</summary>
public sealed class ZModulePanel : Component
{
    /// <summary>Pixels of a kept view for each on the screen, along an edge: nothing else smooths its edges.</summary>
    private const int Fineness = 2;

    [FromTemplate] public readonly TweenPanel m_LoadingPanel = null!;
    [FromTemplate] public readonly SceneObject m_ModulesViewport = null!;
    [FromTemplate] public readonly ZModuleProgressBehaviour m_ProgressPanel = null!;

    /// <summary>Gives way to the progress.</summary>
    [FromTemplate] public readonly UIRandomLoadingTips m_Tips = null!;

    /// <summary>What the cover usually shows.</summary>
    [FromTemplate] private readonly SceneObject m_Flight = null!;

    /// <summary>A kept view: behind the module while the cover still comes, and on the cover.</summary>
    [FromTemplate] private readonly UIRawImage[] m_KeptViews = null!;

    private RenderTarget? _kept;

    /// <summary>The cover goes on with the picture that the player sees now, down to the last moment before its scene goes.</summary>
    public void KeepView(Camera eye)
    {
        float scale = (Graphics.Device?.PixelsPerUnit ?? 1) * Fineness;
        eye.Target = _kept = new RenderTarget((int)(Screen.Width * scale), (int)(Screen.Height * scale));
        foreach (UIRawImage view in m_KeptViews)
        {
            view.Texture = _kept;
            view.Object.SetActive(true);
        }

        m_Flight.SetActive(false);
    }

    /// <summary>The cover leaves, and with it the view.</summary>
    public IAsyncOperation Uncover()
    {
        m_KeptViews[0].Object.SetActive(false);
        return m_LoadingPanel.Hide().Then(() =>
        {
            m_KeptViews[1].Object.SetActive(false);
            m_Flight.SetActive(true);
            _kept?.Dispose();
            _kept = null;
        });
    }
}
