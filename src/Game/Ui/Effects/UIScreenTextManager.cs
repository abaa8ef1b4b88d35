using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Creates texts anywhere on the screen for guides, and removes them again.</summary>
public sealed class UIScreenTextManager : IMonoSingleton<UIScreenTextManager>
{
    [FromTemplate] private readonly UIScreenText _text = null!;

    private readonly List<UIScreenText> _createdText = [];

    /// <summary>Creates a text. The caller sets its position and width.</summary>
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
