using System.Globalization;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A character who repeats some lines in a speech bubble. Templates start and stop it.</summary>
public sealed class UICharacterDialogue : Component
{
    /// <summary>The bubble.</summary>
    [FromTemplate] private readonly SceneObject _dialogueRoot = null!;

    /// <summary>Played for each line.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineDirector? _dialogueZoomInAnimation = null;

    [FromTemplate] private readonly UIText _dialogueText = null!;

    /// <summary>Seconds that a line stays.</summary>
    [FromTemplate] private readonly float _dialoguePeriod = 5;

    /// <summary>Ids of texts, or the lines themselves.</summary>
    [FromTemplate] private readonly string[] _dialogueContent = ["aaa", "bbb", "ccc"];

    private bool _dialogueAvailable;
    private bool _dialoguePerforming;

    public bool IsDialogueAnimating => _dialogueZoomInAnimation is { IsPlaying: true };

    [BoundInTemplate]
    public void ShowDialogue()
    {
        _dialogueAvailable = true;
        Perform().Forget();
    }

    /// <summary>Stops after the current line.</summary>
    [BoundInTemplate]
    public void StopDialogue() => _dialogueAvailable = false;

    public async Task Perform()
    {
        if (_dialoguePerforming)
            return;
        _dialoguePerforming = true;
        _dialogueRoot.SetActive(true);
        try
        {
            for (int line = 0; _dialogueAvailable; line++)
            {
                Say(_dialogueContent[line % _dialogueContent.Length]);
                _dialogueZoomInAnimation?.Play();
                _dialogueZoomInAnimation?.Evaluate(); // it plays from the next picture on
                await Wait.Seconds(_dialoguePeriod, Disabled);
            }
        }
        finally
        {
            _dialoguePerforming = false; // also when the object is disabled during a line
        }
    }

    protected override void OnCreated() => _dialogueRoot.SetActive(false);

    protected override void OnDisabled() => _dialogueRoot.SetActive(false); // or the next visit would begin with the last line

    private void Say(string line)
    {
        if (long.TryParse(line, NumberStyles.None, CultureInfo.InvariantCulture, out long text))
            _dialogueText.TextID = text;
        else
            _dialogueText.Text = line;
    }
}
