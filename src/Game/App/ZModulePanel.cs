using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>Parent of the modules, with the loading panel and a progress bar for long tasks.</summary>
public sealed class ZModulePanel : Component
{
    /// <summary>Pixels of the kept picture for one on the screen, in each direction. It is the only way to smooth its edges.</summary>
    private const int Fineness = 2;

    [FromTemplate] public readonly TweenPanel m_LoadingPanel = null!;
    [FromTemplate] public readonly SceneObject m_ModulesViewport = null!;
    [FromTemplate] public readonly ZModuleProgressBehaviour m_ProgressPanel = null!;

    /// <summary>Loading tips. Hidden while the progress bar is shown.</summary>
    [FromTemplate] public readonly UIRandomLoadingTips m_Tips = null!;

    /// <summary>The usual picture of the loading panel.</summary>
    [FromTemplate] private readonly SceneObject m_Flight = null!;

    /// <summary>Shows the kept picture twice: behind the module while the panel fades in, and on the panel.</summary>
    [FromTemplate] private readonly UIRawImage[] m_KeptViews = null!;

    /// <summary>Stands where the title and the panel have theirs: the logo would dim while one fades into the other.</summary>
    [FromTemplate] private readonly SceneObject m_KeptLogo = null!;

    private RenderTarget? _kept;

    /// <summary>
    /// Lets the camera draw into a picture that the loading panel shows on, so that the title's view stays until its scene is unloaded, and
    /// its last picture after that.
    /// </summary>
    public void KeepView(Camera eye)
    {
        float scale = (Graphics.Device?.PixelsPerUnit ?? 1) * Fineness;
        eye.Target = _kept = new RenderTarget((int)(Screen.Width * scale), (int)(Screen.Height * scale));
        foreach (UIRawImage view in m_KeptViews)
        {
            view.Texture = _kept;
            view.Object.SetActive(true);
        }

        m_KeptLogo.SetActive(true);
        m_Flight.SetActive(false);
    }

    /// <summary>Hides the loading panel and drops the kept picture.</summary>
    public IAsyncOperation Uncover()
    {
        m_KeptViews[0].Object.SetActive(false);
        m_KeptLogo.SetActive(false);
        return m_LoadingPanel.Hide().Then(() =>
        {
            m_KeptViews[1].Object.SetActive(false);
            m_Flight.SetActive(true);
            _kept?.Dispose();
            _kept = null;
        });
    }
}
