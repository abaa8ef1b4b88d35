using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Places texts free on the screen, for whoever explains something there, and clears them away again.</summary>
public sealed class UIScreenTextManager : IMonoSingleton<UIScreenTextManager>
{
    [FromTemplate] private readonly UIScreenText _text = null!;

    private readonly List<UIScreenText> _createdText = [];

    /// <summary>The caller gives it its place and width.</summary>
    public UIScreenText CreateText(SceneObject? parent, UIScreenText.Anchor pivot, string str)
    {
        SceneObject copy = _text.Object.Copy();
        UIScreenText made = copy.Get<UIScreenText>()!;
        _createdText.Add(made);
        copy.SetActive(true);
        made.Init(parent, pivot, str);
        return made;
    }

    public void CleatText()
    {
        foreach (UIScreenText text in _createdText)
            GameTools.Destroy(text.Object);
        _createdText.Clear();
    }

    protected override void Init() => _text.Object.SetActive(false);
}
