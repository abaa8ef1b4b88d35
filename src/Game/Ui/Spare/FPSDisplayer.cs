using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows in the screen's upper left corner how long a frame takes.</summary>
public sealed class FPSDisplayer : Component, IUpdateHandler
{
    private UIText _label = null!;
    private float deltaTime;

    public void OnUpdateManaged()
    {
        deltaTime += (Time.RealDelta - deltaTime) * 0.1f;
        _label.Text = $"{deltaTime * 1000:0.0} ms ({1 / deltaTime:0.} fps)";
    }

    protected override void OnCreated()
    {
        int height = (int)Screen.Height * 2 / 100;
        SceneObject made = SceneObject.CreateUi("Frames");
        Scenes.Keep(made); // beside all scenes, so that it stands in the corner of the screen wherever this object is
        made.Add<Canvas>().Order = 1000;
        made.Rect.AnchorMin = made.Rect.AnchorMax = made.Rect.Pivot = new(0, 1);
        made.Rect.AnchoredPosition = default;
        made.Rect.Size = new(Screen.Width, height);
        _label = made.Add<UIText>();
        _label.Colour = new Colour(0, 1, 0, 1);
        _label.FontSize = height;
        _label.Wrap = false;
    }

    protected override void OnEnabled()
    {
        _label.Object.SetActive(true);
        UpdateManager.Add(this);
    }

    protected override void OnDisabled()
    {
        _label.Object.SetActive(false);
        UpdateManager.Remove(this);
    }

    protected override void OnDestroyed() => GameTools.Destroy(_label.Object);
}
